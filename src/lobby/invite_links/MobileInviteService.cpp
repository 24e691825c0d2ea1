#include "lobby/invite_links/MobileInviteService.h"

#include "analytics/game/IAppsFlyerTrackService.h"
#include "engine/device/open_address.h"
#include "shell/utils/Util.h"

namespace Tessaro {

MobileInviteService::MobileInviteService(IServiceLocator& locator)
    : _appsFlyer(locator.Require<IAppsFlyerTrackService>()) {}

std::string MobileInviteService::InviteUrl() const { return _appsFlyer->InviteURL().value_or(""); }

void MobileInviteService::Invite() { engine::Share(Util::Localized("invite_friends_text"), InviteUrl()); }

}    // namespace Tessaro
