/*
 * Opens a popup when the announcement list holds a welcome gift, and lets AnnouncementClaim
 * collect it. The check that allows the popup also keeps the announcement, and filling the view
 * and claiming both use that copy of the pointer, even if the list changes.
 */
#include "lobby/announcements/WelcomeToNewVersionController.h"

#include "lobby/models/Announcements.h"
#include "lobby/models/SettingsModel.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

WelcomeToNewVersionController::WelcomeToNewVersionController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(
          locator, context,
          {ViewName::WelcomeToNewVersionView, Constants::AutoViewPriority::WelcomeToNewVersion, ViewLayer::Middle})
    , _announcements(locator.Require<Announcements>())
    , _settings(locator.Require<SettingsModel>())
    , _claim(locator) {}

bool WelcomeToNewVersionController::IsPreconditionsSatisfied() const {
    // An announcement of another type casts to null and counts as none.
    const auto welcome = std::dynamic_pointer_cast<WelcomeAnnouncementModel>(
        _announcements->GetAnnouncement(Constants::Announcement::WelcomeToNewVersion));
    if (!welcome || !AutoDisplayController::IsPreconditionsSatisfied()) return false;
    _welcomeAnnouncementModel = welcome;
    return true;
}

void WelcomeToNewVersionController::OnViewLoaded() {
    // The language is read when the view loads, and nothing here fills the popup again later.
    _popupView->Fill(_welcomeAnnouncementModel->MessageIn(_settings->LanguageCode()),
                     _welcomeAnnouncementModel->RewardAmount);
}

void WelcomeToNewVersionController::OnClaimButtonPressed() {
    _claim.Start(_welcomeAnnouncementModel, [this] { Context->Close<IWelcomeToNewVersionController>(); });
}

}    // namespace Tessaro
