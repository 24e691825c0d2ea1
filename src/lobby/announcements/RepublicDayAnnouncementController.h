#pragma once
#include "lobby/LobbyScreens.h"
#include "lobby/announcements/AnnouncementClaim.h"
#include "lobby/announcements/IRepublicDayAnnouncementPopup.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

struct RepublicDayAnnouncementModel;

// Offers the gift of the 29th of October. Claiming it is the only way out, for the back key too.
class RepublicDayAnnouncementController
    : public AutoDisplayController<IRepublicDayAnnouncementPopup, IRepublicDayAnnouncementListener>,
      public IRepublicDayAnnouncementController,
      public IBackButtonClickable {
public:
    RepublicDayAnnouncementController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    void OnClaimButtonPressed() override;
    void OnAndroidBack() override { OnClaimButtonPressed(); }

protected:
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { _claim.Abandon(); }

private:
    const std::shared_ptr<Announcements> _announcements;
    // Set by IsPreconditionsSatisfied, so the popup has an amount even if the list changes while its view loads.
    mutable std::shared_ptr<RepublicDayAnnouncementModel> _republicDayAnnouncement;
    AnnouncementClaim _claim;
};

}    // namespace Tessaro
