#pragma once
#include <vector>

#include "lobby/models/InviteTablePlayers.h"
#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IInviteToTableListener {
    virtual ~IInviteToTableListener() = default;
    virtual void OnTabChanged(InviteTableType tab) = 0;
    virtual void OnInvitePressed(std::int64_t uid) = 0;
    virtual void OnClosePressed() = 0;
};

struct IInviteToTableView : IListenedView<IInviteToTableListener> {
    virtual void Initialize() = 0;    // selects the room's tab, and reports it
    virtual void FillView(const std::vector<InviteTablePlayer>& players) = 0;
};

}    // namespace Tessaro
