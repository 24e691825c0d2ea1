#pragma once
#include "engine/base/event.h"

namespace Tessaro {

// The table that the player sits at or watches. There is one for the whole program.
class ActiveGameModel {
public:
    enum class State { Starting = 0, Playing = 1, Ending = 2 };
    enum class GameMode { Default = 0, Tournament = 1 };

    engine::Event<> OnGameStarting, OnGamePlaying, OnGameEnd;    // also when it was so already

    bool IsGameActive = false;    // from the deal to the end of the game
    GameMode GameType = GameMode::Default;
    int MyPosition = 0;           // the own seat; below 0 for who only watches

    State GameState() const { return _gameState; }
    void SetGameState(State state) {
        _gameState = state;
        if (state == State::Starting) OnGameStarting.Raise();
        else if (state == State::Playing) OnGamePlaying.Raise();
        else OnGameEnd.Raise();
    }
    bool AmISpectator() const { return MyPosition < 0; }
    void Reset() {    // in silence
        _gameState = State::Starting;
        IsGameActive = false;
        MyPosition = -1;
        GameType = GameMode::Default;
    }

private:
    State _gameState = State::Starting;
};

}  // namespace Tessaro
