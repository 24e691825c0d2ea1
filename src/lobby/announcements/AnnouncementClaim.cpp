/*
 * Sends one bonus claim at a time under a loading hold, and tells the owner when the request is
 * over. Start takes the hold and subscribes before it runs the event. End undoes both, removes the
 * announcement and calls back.
 */
#include "lobby/announcements/AnnouncementClaim.h"

#include "lobby/models/Announcements.h"
#include "web_api/events/bonus/ClaimBonusEvent.h"

namespace Tessaro {

AnnouncementClaim::AnnouncementClaim(IServiceLocator& locator)
    : _locator(locator.weak_from_this())
    , _announcements(locator.Require<Announcements>())
    , _loadingController(locator.Require<ILoadingController>()) {}

void AnnouncementClaim::Start(const std::shared_ptr<BonusAnnouncementModel>& announcement,
                              std::function<void()> onEnded) {
    const auto locator = _locator.lock();
    if (_announcement || !locator) return;
    _announcement = announcement;
    _onEnded = std::move(onEnded);
    _claimHold = _loadingController->Hold();
    const auto event = std::make_shared<ClaimBonusEvent>(*locator, announcement->EventId, announcement->Token);
    _onCompleted = event->OnCompleted.Subscribe([this] { End(); });
    event->Execute();
}

void AnnouncementClaim::Abandon() {
    _onCompleted.Cancel();
    _announcement = nullptr;
    _claimHold = nullptr;
}

void AnnouncementClaim::End() {
    // Copied first, since Abandon clears the member that the removal needs.
    const auto announcement = _announcement;
    Abandon();
    _announcements->RemoveAnnouncement(announcement);
    // The callback runs from a temporary and nothing is touched after it, so it may close the
    // popup that owns this object.
    std::exchange(_onEnded, nullptr)();
}

}    // namespace Tessaro
