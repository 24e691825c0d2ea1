#pragma once
#include "lobby/LobbyScreens.h"
#include "lobby/announcements/AnnouncementClaim.h"
#include "lobby/announcements/IWelcomeToNewVersionView.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

class SettingsModel;
struct WelcomeAnnouncementModel;

// Offers the gift of a welcome announcement. Claiming it is the only way out, for the back key too.
class WelcomeToNewVersionController
    : public AutoDisplayController<IWelcomeToNewVersionView, IWelcomeToNewVersionListener>,
      public IWelcomeToNewVersionController,
      public IBackButtonClickable {
public:
    WelcomeToNewVersionController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    void OnClaimButtonPressed() override;
    void OnAndroidBack() override { OnClaimButtonPressed(); }

protected:
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { _claim.Abandon(); }

private:
    const std::shared_ptr<Announcements> _announcements;
    const std::shared_ptr<SettingsModel> _settings;
    mutable std::shared_ptr<WelcomeAnnouncementModel> _welcomeAnnouncementModel;    // set by IsPreconditionsSatisfied
    AnnouncementClaim _claim;
};

}    // namespace Tessaro
