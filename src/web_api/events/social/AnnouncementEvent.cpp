#include "web_api/events/social/AnnouncementEvent.h"

#include <utility>

#include "engine/base/value.h"
#include "lobby/models/Announcements.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

AnnouncementEvent::AnnouncementEvent(IServiceLocator& locator)
    : BackendEvent(locator), _announcements(locator.Require<Announcements>()) {}

std::shared_ptr<WebRequest> AnnouncementEvent::GenerateRequest() { return std::make_shared<AnnouncementRequest>(); }

void AnnouncementEvent::OnAnswer(const AnnouncementResponse& answer) {
    Announcements::List known;
    for (const engine::ValueMap& raw : answer.Announcements)
        if (auto announcement = AnnouncementFactory::Create(raw)) known.push_back(std::move(announcement));
    _announcements->Fill(std::move(known));
    OnEventSucceeded();
}

}    // namespace Tessaro
