#pragma once
#include "shell/screens/IListenedView.h"
#include "social/models/FriendModel.h"

namespace Tessaro {

struct IFriendRequestIncomingListener {
    virtual ~IFriendRequestIncomingListener() = default;
    virtual void OnButtonPressed(bool isAccepted) = 0;
};

struct IFriendRequestIncomingPopupView : IListenedView<IFriendRequestIncomingListener> {
    virtual void FillView(const FriendModel& sender) = 0;
};

}    // namespace Tessaro
