#pragma once
#include <cstdint>
#include <string>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct IFriendRequestIncomingListener {
    virtual ~IFriendRequestIncomingListener() = default;
    virtual void OnButtonPressed(bool isAccepted) = 0;
};

struct IFriendRequestIncomingPopupView : virtual IView {
    virtual void FillView(const std::string& userName, std::int64_t chip, const std::string& url) = 0;
    virtual void SetListener(engine::Ref<IFriendRequestIncomingListener> listener) = 0;
};

}    // namespace Tessaro
