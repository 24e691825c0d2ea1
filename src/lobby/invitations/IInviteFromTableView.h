#pragma once
#include "lobby/models/InviteFromTableQueue.h"
#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IInviteFromTableListener {
    virtual ~IInviteFromTableListener() = default;
    virtual void OnAcceptPressed() = 0;
    virtual void OnClosePressed() = 0;
};

struct IInviteFromTableView : IListenedView<IInviteFromTableListener> {
    virtual void FillView(const InviteFromTableModel& model) = 0;
};

}    // namespace Tessaro
