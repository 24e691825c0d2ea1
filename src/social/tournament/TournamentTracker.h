#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "analytics/game/AnalyticsEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "social/models/TournamentUserModel.h"

namespace Tessaro {

class UserModel;
struct ITrackService;
struct TournamentInfoModel;

std::string LowerCaseName(TournamentType type);    // "silver" or "gold"

// Builds the analytics events of the player's run, for the menu and the table. Without a run there are none.
class TournamentTracker {
public:
    using Event = std::optional<AnalyticsEvent>;

    explicit TournamentTracker(IServiceLocator& locator);

    std::int64_t LivesLost() const;
    Event RunEvent(const std::string& phylum, const std::string& family) const;    // Class: the next game's number
    Event GameEvent(const std::string& counter, const std::string& outcome, std::int64_t gameId) const;

    void Track(const Event& event) const;
    void TrackRun(const std::string& phylum, const std::string& family) const { Track(RunEvent(phylum, family)); }
    void TrackRunLost() const { TrackRun("tournament_end", "chips:0"); }

private:
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    const std::shared_ptr<ITrackService> _trackService;
};

}    // namespace Tessaro
