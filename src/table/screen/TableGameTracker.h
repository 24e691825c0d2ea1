#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/motion/tween.h"
#include "server_link/models/UserModel.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct ITimingManager;
struct ITrackService;
class ActiveGameModel;
class CurrentRoomModel;

// Reports to the analytics when a game at an ordinary table starts, and how it ends for the player.
class TableGameTracker {
public:
    explicit TableGameTracker(IServiceLocator& locator);

    void OnChipChanged(std::int64_t amount, EventType eventType);    // paying the bet counts as the start of a game
    void NoteGame();    // remembers the game for TrackGameEnd: a kick clears the model first
    void TrackLeaveClick();
    void TrackGameEnd(const char* reason);

private:
    struct GameStart {
        std::function<void()> Count;
        engine::DelayedCall Timer;
    };
    void CountGameStartLater(std::function<void()> count);
    void CountNextGameStart();
    void TrackGameStart(std::int64_t dealerCut);

    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<CurrentRoomModel> _currentRoomModel;
    const std::shared_ptr<UserModel> _userModel;
    std::string _source, _gameId;
    bool _isDealerCutHappened = false;    // the game's start was counted with what the dealer paid
    std::deque<GameStart> _gameStarts;    // to be counted, the oldest first
};

}    // namespace Tessaro
