#include "web_api/events/social/AnnouncementEvent.h"

#include <utility>

#include "engine/base/value.h"
#include "lobby/models/Announcements.h"
#include "server_link/models/UserModel.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

AnnouncementEvent::AnnouncementEvent(IServiceLocator& locator)
    : BackendEvent(locator)
    , _userModel(locator.Require<UserModel>())
    , _announcements(locator.Require<Announcements>()) {}

std::shared_ptr<WebRequest> AnnouncementEvent::GenerateRequest() {
    _userId = _userModel->UserId;
    return std::make_shared<AnnouncementRequest>();
}

void AnnouncementEvent::OnAnswer(const AnnouncementResponse& answer) {
    if (_userModel->UserId != _userId) return FailWith("The player has signed out");
    Announcements::List known;
    for (const auto& raw : answer.Announcements)
        if (auto announcement = AnnouncementFactory::Create(raw.value_or(engine::ValueMap())))
            known.push_back(std::move(announcement));
    _announcements->Fill(std::move(known));
    OnEventSucceeded();
}

}    // namespace Tessaro
