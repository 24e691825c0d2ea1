#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/event.h"

namespace Tessaro {

// Texts are ready to be shown.
struct TournamentMatchMakePlayer {
    std::string Name, PicUrl, Level;
    bool HasGoldCrown = false, HasSilverCrown = false;
    std::int64_t UserId = 0;    // chooses the face of one who has no picture
};
struct TournamentWinnerPlayer {
    std::string Name, Chips, PicUrl, Level;
    bool HasGoldCrown = false, HasSilverCrown = false;
    std::int64_t UserId = 0;
};

// Whom the player meets next.
class TournamentMatchMakeModel {
public:
    using Players = std::vector<TournamentMatchMakePlayer>;
    engine::Event<const Players&> OnOpponentsFound;
    engine::Event<> OnCancelled;

    bool AreOpponentsFound() const { return !_players.empty(); }    // the server is about to seat them
    void SetOpponents(Players players) {
        _players = std::move(players);
        OnOpponentsFound.Raise(_players);
    }
    void Reset() {
        _players.clear();
        OnCancelled.Raise();
    }

private:
    Players _players;
};

}    // namespace Tessaro
