#include "web_api/events/social/LeaderboardEvents.h"

#include <string>
#include <utility>

#include "lobby/models/RoomModel.h"
#include "social/facebook/IFacebookService.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

template <class TAnswer>
BaseLeaderboardEvent<TAnswer>::BaseLeaderboardEvent(IServiceLocator& locator,
                                                    std::shared_ptr<LeaderboardCategory> category)
    : BackendEvent<TAnswer>(locator)
    , _category(std::move(category))
    , _facebookService(locator.Require<IFacebookService>()) {}

template <class TAnswer> void BaseLeaderboardEvent<TAnswer>::Fill(const std::vector<LeaderboardPlayer>& players) {
    if (players.empty()) return this->OnEventFailed(WebError());
    _category->Clear();
    for (LeaderboardPlayer player : players) {
        player.Image =
            _facebookService->GetProfilePictureUrl(std::to_string(player.Uid), ProfilePictureSize, ProfilePictureSize);
        _category->AddPlayer(std::move(player));
    }
    _category->UpdateRefreshTime();
    this->OnEventSucceeded();
}

LeaderboardEvent::LeaderboardEvent(IServiceLocator& locator, std::shared_ptr<LeaderboardCategory> category)
    : BaseLeaderboardEvent(locator, std::move(category)) {}

std::shared_ptr<WebRequest> LeaderboardEvent::GenerateRequest() { return std::make_shared<LeaderboardRequest>(); }

void LeaderboardEvent::OnAnswer(const std::vector<LeaderboardPlayer>& answer) { Fill(answer); }

LeaderboardDailyEvent::LeaderboardDailyEvent(IServiceLocator& locator, std::shared_ptr<LeaderboardCategory> category)
    : BaseLeaderboardEvent(locator, std::move(category)), _currentRoom(locator.Require<CurrentRoomModel>()) {}

std::shared_ptr<WebRequest> LeaderboardDailyEvent::GenerateRequest() {
    const auto request = std::make_shared<LeaderboardRequest>();
    _roomId = _currentRoom->Id;
    request->SetRoomId(_roomId);
    return request;
}

void LeaderboardDailyEvent::OnAnswer(const LeaderboardPlayerList& answer) {
    if (_roomId != _currentRoom->Id) return OnEventFailed(WebError());    // the player has gone on to another room
    Fill(answer.Players);
}

}    // namespace Tessaro
