#pragma once
#include "engine/base/ref.h"
#include "shell/screens/IView.h"
#include "social/models/FriendModel.h"

namespace Tessaro {

struct IFriendRequestIncomingListener {
    virtual ~IFriendRequestIncomingListener() = default;
    virtual void OnButtonPressed(bool isAccepted) = 0;
};

struct IFriendRequestIncomingPopupView : virtual IView {
    virtual void FillView(const FriendModel& sender) = 0;
    virtual void SetListener(engine::Ref<IFriendRequestIncomingListener> listener) = 0;
};

}    // namespace Tessaro
