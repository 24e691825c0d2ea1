/*
 * Offers an announced bonus in a popup and leaves the claiming to AnnouncementClaim. The
 * precondition check also stores the announcement, so it has to succeed before the view loads or a
 * claim starts.
 */
#include "lobby/announcements/RepublicDayAnnouncementController.h"

#include "lobby/models/Announcements.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

RepublicDayAnnouncementController::RepublicDayAnnouncementController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::RepublicDay, Constants::AutoViewPriority::RepublicDay})
    , _announcements(locator.Require<Announcements>())
    , _claim(locator) {}

bool RepublicDayAnnouncementController::IsPreconditionsSatisfied() const {
    const auto announcement = std::dynamic_pointer_cast<RepublicDayAnnouncementModel>(
        _announcements->GetAnnouncement(Constants::Announcement::RepublicDay));
    // The stored announcement changes only when both tests pass; a failed check leaves the earlier
    // one in place.
    if (!announcement || !AutoDisplayController::IsPreconditionsSatisfied()) return false;
    _republicDayAnnouncement = announcement;
    return true;
}

void RepublicDayAnnouncementController::OnViewLoaded() {
    _popupView->SetAmount(_republicDayAnnouncement->RewardAmount);
}

void RepublicDayAnnouncementController::OnClaimButtonPressed() {
    // The popup stays open until the request has ended.
    _claim.Start(_republicDayAnnouncement, [this] { Context->Close<IRepublicDayAnnouncementController>(); });
}

}    // namespace Tessaro
