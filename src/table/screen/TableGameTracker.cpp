#include "table/screen/TableGameTracker.h"

#include "analytics/game/ITrackService.h"
#include "engine/base/format.h"
#include "lobby/models/RoomModel.h"
#include "shell/events/ITimingManager.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

TableGameTracker::TableGameTracker(IServiceLocator& locator)
    : _trackService(locator.Require<ITrackService>())
    , _timingManager(locator.Require<ITimingManager>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _currentRoomModel(locator.Require<CurrentRoomModel>())
    , _userModel(locator.Require<UserModel>()) {}

void TableGameTracker::OnChipChanged(std::int64_t amount, EventType eventType) {
    if (eventType == EventType::Dealer) {
        _isDealerCutHappened = true;
        CountGameStartLater([this, amount] { TrackGameStart(std::abs(amount)); });
    } else if (eventType == EventType::JoinGameBet) {
        CountGameStartLater([this] {
            if (!std::exchange(_isDealerCutHappened, false)) TrackGameStart(0);
        });
    }
}

void TableGameTracker::NoteGame() {
    _source = _activeGameModel->Source();
    _gameId = std::to_string(_activeGameModel->GameId);
}

void TableGameTracker::TrackLeaveClick() {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _activeGameModel->Source(),
                          .Phylum = "leave",
                          .Class = _activeGameModel->IsGameActive ? "during_game" : "before_game",
                          .Genus = _userModel->Genus()});
}

void TableGameTracker::CountGameStartLater(std::function<void()> count) {
    constexpr double delay = 1.5;    // the dealer's cut and the deal arrive meanwhile
    _gameStarts.push_back({std::move(count), _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(delay),
                                                                        [this] { CountNextGameStart(); })});
}

void TableGameTracker::CountNextGameStart() {
    const GameStart start = std::move(_gameStarts.front());
    _gameStarts.pop_front();
    start.Count();
}

void TableGameTracker::TrackGameStart(std::int64_t dealerCut) {
    const ActiveGameModel& game = *_activeGameModel;
    const auto& tables = _currentRoomModel->Tables;
    const int isFirstTable = !tables.empty() && tables.front()->Id == game.CurrentTableId;
    _trackService->Track({.Counter = "game_start",
                          .Kingdom = "classic",
                          .Phylum = engine::Format("{0}:{1}:{2}", game.Source(), dealerCut, isFirstTable),
                          .Class = game.AmISpectator() ? "spectator"
                                   : game.IsRematch    ? "rematch"
                                                       : game.SourceValue(),
                          .Family = game.IsPair ? "esli" : "tek",
                          .Genus = _userModel->Genus(),
                          .Value = game.GameCost,
                          .Attribute = std::to_string(game.GameId)});
}

void TableGameTracker::TrackGameEnd(const char* reason) {
    while (!_gameStarts.empty()) CountNextGameStart();
    _trackService->Track({.Counter = "game_end",
                          .Kingdom = "classic",
                          .Phylum = _source + ":0",
                          .Class = reason,
                          .Family = _activeGameModel->IsPair ? "esli" : "tek",
                          .Genus = _userModel->Genus(),
                          .Attribute = _gameId});
}

}    // namespace Tessaro
