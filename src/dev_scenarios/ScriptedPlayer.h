#pragma once
#include <cstdint>
#include <memory>
#include <vector>

namespace Tessaro {
class ActiveGameModel;
class GameContext;
class PlayerRack;
}    // namespace Tessaro

namespace dev_scenarios {

// Plays at the table on the screen as a person does: it looks at the tiles, thinks for a moment, and moves them
// with the finger.
class ScriptedPlayer {
public:
    explicit ScriptedPlayer(std::shared_ptr<Tessaro::ActiveGameModel> game) : _game(std::move(game)) {}

    void Step(const Tessaro::GameContext& table);    // before each frame

private:
    using Hand = std::vector<int>;

    bool IsResting();    // if not, the next rest begins
    void Draw(const Tessaro::GameContext& table, const Hand& hand);
    bool TryToShowIndicator(const Hand& hand);
    bool TryToGoDouble(const Hand& hand);
    bool TryToFinish(const Tessaro::GameContext& table, const Tessaro::PlayerRack& rack, const Hand& hand);
    void Discard(const Tessaro::GameContext& table, const Hand& hand);

    const std::shared_ptr<Tessaro::ActiveGameModel> _game;
    double _restsUntil = 0;
    std::int64_t _gameId = 0;
    bool _hasShownIndicator = false;
    enum class Double { Undecided, Asked, Decided } _double = Double::Undecided;
};

}    // namespace dev_scenarios
