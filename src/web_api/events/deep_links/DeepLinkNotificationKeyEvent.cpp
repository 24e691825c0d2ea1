#include "web_api/events/deep_links/DeepLinkNotificationKeyEvent.h"

#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"

namespace Tessaro {

DeepLinkNotificationKeyEvent::DeepLinkNotificationKeyEvent(IServiceLocator& locator, const std::string& url)
    : DeepLinkEvent(url), _trackService(locator.Require<ITrackService>()), _userModel(locator.Require<UserModel>()) {}

void DeepLinkNotificationKeyEvent::Execute() {
    const auto code = DeepLinkParams.find("code");
    if (code == DeepLinkParams.end())
        return OnEventFailed(Error(ErrorType::Default, "code field missing on notificationKey"));
    _trackService->Track(
        {.Counter = "MobileNotif", .Kingdom = "click", .Class = code->second, .Genus = _userModel->Genus()});
    OnEventSucceeded();
}

}    // namespace Tessaro
