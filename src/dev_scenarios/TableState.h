#pragma once
#include <array>
#include <string>
#include <vector>

namespace Tessaro {
class ActiveGameModel;
class GameContext;
}    // namespace Tessaro

namespace dev_scenarios {

// What the client believes of the table, as its racks, stacks, pile and seats have it.
struct TableState {
    std::vector<int> hand;                     // in the order of their ids; empty for who watches
    std::array<std::vector<int>, 4> stacks;    // by the seat that discards there, oldest first
    int pile = 0, turn = 0;
    double remaining = 0;    // seconds of that turn
    bool mayDraw = false, mayDiscard = false;

    static TableState Of(const Tessaro::GameContext& table, const Tessaro::ActiveGameModel& game);
    std::string ToJson() const;
};

}    // namespace dev_scenarios
