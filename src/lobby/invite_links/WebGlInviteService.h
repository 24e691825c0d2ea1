#pragma once
#include "lobby/invite_links/IInviteService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct IFacebookService;

// For a build that runs in a browser: no link, but a request through Facebook.
class WebGlInviteService : public IInviteService {
public:
    explicit WebGlInviteService(IServiceLocator& locator);

    std::string InviteUrl() const override { return ""; }
    void Invite() override;

private:
    const std::shared_ptr<IFacebookService> _facebook;
};

}    // namespace Tessaro
