#pragma once
#include "engine/scene/node.h"
#include "lobby/models/InviteFromTableQueue.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct IInviteFromTableListener {
    virtual ~IInviteFromTableListener() = default;
    virtual void OnAcceptPressed() = 0;
    virtual void OnClosePressed() = 0;
};

struct IInviteFromTableView : virtual IView {
    virtual void FillView(const InviteFromTableModel& model) = 0;
    virtual void SetListener(engine::Ref<IInviteFromTableListener> listener) = 0;
};

}    // namespace Tessaro
