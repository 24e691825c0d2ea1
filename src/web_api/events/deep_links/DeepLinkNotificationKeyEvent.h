#pragma once
#include <memory>
#include <string>

#include "shell/events/DeepLinkEvent.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct ITrackService;
class UserModel;

// Counts that the player came by a push notification.
class DeepLinkNotificationKeyEvent : public DeepLinkEvent {
public:
    DeepLinkNotificationKeyEvent(IServiceLocator& locator, const std::string& url);
    void Execute() override;

private:
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
};

}    // namespace Tessaro
