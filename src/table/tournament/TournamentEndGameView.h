#pragma once
#include "shell/screens/BaseView.h"
#include "social/tournament/elements/TournamentPlayerView.h"
#include "table/tournament/ITournamentGame.h"

namespace Tessaro {

// The winner's card above the rack, where the winning hand lies: in green for the player's own win, else in red.
class TournamentEndGameView : public BaseView, public ITournamentEndGameView {
public:
    void SetWinner(bool isPlayerWinner, const TournamentWinnerPlayer& winnerPlayer) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::SpritePtr greenTextSprite, redTextSprite;    // emblems, no words
    engine::SpritePtr greenBannerSprite, redBannerSprite, greenBackgroundSprite, redBackgroundSprite;
    engine::Ref<engine::Image> topBorderImage, textImage, backgroundImage;
    engine::Ref<TournamentPlayerView> tournamentPlayerView;
    engine::Ref<engine::Text> titleText, chipsCaption, chipsText;
    engine::Ref<engine::Node> winnerArea;
};

}    // namespace Tessaro
