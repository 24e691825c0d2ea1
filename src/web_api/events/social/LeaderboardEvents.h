#pragma once
#include <memory>
#include <vector>

#include "social/models/LeaderboardCategories.h"
#include "web_api/events/BackendEvent.h"

namespace Tessaro {

class CurrentRoomModel;
struct IFacebookService;

// Fills a board. An answer without players is a failure and leaves the board as it is.
template <class TAnswer> class BaseLeaderboardEvent : public BackendEvent<TAnswer> {
protected:
    BaseLeaderboardEvent(IServiceLocator& locator, std::shared_ptr<LeaderboardCategory> category);
    void Fill(const std::vector<LeaderboardPlayer>& players);

private:
    const std::shared_ptr<LeaderboardCategory> _category;
    const std::shared_ptr<IFacebookService> _facebookService;
};

// The top 25.
class LeaderboardEvent : public BaseLeaderboardEvent<std::vector<LeaderboardPlayer>> {
public:
    LeaderboardEvent(IServiceLocator& locator, std::shared_ptr<LeaderboardCategory> category);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const std::vector<LeaderboardPlayer>& answer) override;
};

// Today's best of the current room.
class LeaderboardDailyEvent : public BaseLeaderboardEvent<LeaderboardPlayerList> {
public:
    LeaderboardDailyEvent(IServiceLocator& locator, std::shared_ptr<LeaderboardCategory> category);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const LeaderboardPlayerList& answer) override;

    const std::shared_ptr<CurrentRoomModel> _currentRoom;
    int _roomId = -1;    // that was asked for
};

}    // namespace Tessaro
