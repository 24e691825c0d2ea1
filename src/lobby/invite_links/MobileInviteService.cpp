#include "lobby/invite_links/MobileInviteService.h"

#include "analytics/game/IAppsFlyerTrackService.h"
#include "engine/device/open_address.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"

namespace Tessaro {

MobileInviteService::MobileInviteService(IServiceLocator& locator)
    : _appsFlyer(locator.Require<IAppsFlyerTrackService>()) {}

std::string MobileInviteService::InviteUrl() const { return _appsFlyer->InviteURL().value_or(""); }

void MobileInviteService::Invite() {
    const std::string own = InviteUrl();
    engine::Share(Util::Localized("invite_friends_text"), own.empty() ? Constants::AndroidStoreUrl() : own);
}

}    // namespace Tessaro
