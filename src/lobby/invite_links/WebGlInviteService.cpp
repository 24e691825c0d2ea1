#include "lobby/invite_links/WebGlInviteService.h"

#include "shell/events/Error.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"
#include "social/facebook/IFacebookService.h"

namespace Tessaro {
namespace {

constexpr char FriendsPermission[] = "user_friends";

void SendInviteRequest(IFacebookService& facebook) {
    facebook.SendAppRequest(
        Util::Localized("invite_friends_text"), {}, "Tessaro",
        [](const IFacebookInAppRequestResult&) { Logger::Info("Facebook invite success"); },
        [](const Error& error) { Logger::Info("Facebook invite error {0}", error.ErrorMessage()); });
}

void LogPermissionRefusal(const Error& error) {
    if (error.Type == ErrorType::FacebookLoginCancelled)
        Logger::Error("Permission is not granted. Please make sure you have checked friend list permission.");
    else Logger::Error("An error occured while getting your friend list permission. Please try again later.");
}

}    // namespace

WebGlInviteService::WebGlInviteService(IServiceLocator& locator) : _facebook(locator.Require<IFacebookService>()) {}

void WebGlInviteService::Invite() {
    if (_facebook->HasPermission(FriendsPermission)) return SendInviteRequest(*_facebook);
    const auto onGranted = [service = std::weak_ptr(_facebook)] {
        Logger::Debug("Thank you! Friend list permission is granted successfully.");
        if (const auto facebook = service.lock()) SendInviteRequest(*facebook);
    };
    _facebook->GetReadPermission(FriendsPermission, onGranted, LogPermissionRefusal);
}

}    // namespace Tessaro
