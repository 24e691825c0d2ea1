#pragma once
#include "lobby/invite_links/IInviteService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct IAppsFlyerTrackService;

// Shares the link that the attribution service made for the player; without one, the game's page.
class MobileInviteService : public IInviteService {
public:
    explicit MobileInviteService(IServiceLocator& locator);

    std::string InviteUrl() const override;
    void Invite() override;

private:
    const std::shared_ptr<IAppsFlyerTrackService> _appsFlyer;
};

}    // namespace Tessaro
