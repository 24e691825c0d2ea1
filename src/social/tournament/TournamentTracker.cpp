/*
 * Builds analytics events from the player's active tournament run and passes them to the track
 * service. Both builders look the run up anew and give an empty event when there is none, which
 * Track drops, so callers need no check of their own.
 */
#include "social/tournament/TournamentTracker.h"

#include "analytics/game/ITrackService.h"
#include "engine/base/format.h"
#include "server_link/models/UserModel.h"
#include "social/models/TournamentInfoModel.h"

namespace Tessaro {

// Any type other than Gold counts as silver.
std::string LowerCaseName(TournamentType type) { return type == TournamentType::Gold ? "gold" : "silver"; }

TournamentTracker::TournamentTracker(IServiceLocator& locator)
    : _userModel(locator.Require<UserModel>())
    , _tournamentInfoModel(locator.Require<TournamentInfoModel>())
    , _trackService(locator.Require<ITrackService>()) {}

std::int64_t TournamentTracker::LivesLost() const {
    const auto& run = _userModel->ActiveTournamentState();
    // With 5 lives at the start and 3 remaining this gives 2; without a run it gives 0.
    return run ? std::int64_t{_tournamentInfoModel->InitialLifeCount} - run->RemainingLifeCount : 0;
}

TournamentTracker::Event TournamentTracker::RunEvent(const std::string& phylum, const std::string& family) const {
    const auto& run = _userModel->ActiveTournamentState();
    if (!run) return std::nullopt;
    // After 2 wins Class is "3"; the addition is done in 64 bits, so it can't overflow an int.
    // Room 12, join 2 and segment 1 make the attribute "12:2:1".
    return AnalyticsEvent{
        .Counter = "tournament",
        .Kingdom = LowerCaseName(run->Type()),
        .Phylum = phylum,
        .Class = std::to_string(run->CurrentWinCount + std::int64_t{1}),
        .Family = family,
        .Genus = _userModel->Genus(),
        .Attribute = engine::Format("{0}:{1}:{2}", _tournamentInfoModel->RoomId, run->CurrentJoinCount, run->Segment)};
}

TournamentTracker::Event TournamentTracker::GameEvent(const std::string& counter, const std::string& outcome,
                                                      std::int64_t gameId) const {
    const auto& run = _userModel->ActiveTournamentState();
    if (!run) return std::nullopt;
    // The tournament type goes into Family here, while RunEvent puts it into Kingdom.
    return AnalyticsEvent{.Counter = counter,
                          .Kingdom = "event",
                          .Phylum = "tournament",
                          .Class = outcome,
                          .Family = LowerCaseName(run->Type()),
                          .Genus = _userModel->Genus(),
                          .Attribute = std::to_string(gameId)};
}

void TournamentTracker::Track(const Event& event) const {
    if (event) _trackService->Track(*event);
}

}    // namespace Tessaro
