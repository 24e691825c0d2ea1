#pragma once
#include "engine/render/sprite_renderer.h"
#include "table/views/BasicPlayerRackView.h"

namespace Tessaro {

// The player's rack in a frame of silver or gold, which glows when the game is decided.
class TournamentPlayerRackView : public BasicPlayerRackView {
public:
    void SetTournamentType(bool isGoldTournament) override;
    void SetGlow(bool isWinner) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::SpriteRenderer> tournamentTypeSpriteRenderer;
    engine::SpritePtr silverRackSprite, goldRackSprite, winGlow, loseGlow;
    std::vector<engine::Ref<engine::SpriteRenderer>> gameEndGlows;
    engine::Ref<engine::Node> helperButtons;
};

}    // namespace Tessaro
