#include "table/tournament/TournamentEndGameView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void TournamentEndGameView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Value("greenTextSprite", greenTextSprite);
    fields.Value("redTextSprite", redTextSprite);
    fields.Value("greenBannerSprite", greenBannerSprite);
    fields.Value("redBannerSprite", redBannerSprite);
    fields.Value("greenBackgroundSprite", greenBackgroundSprite);
    fields.Value("redBackgroundSprite", redBackgroundSprite);
    fields.Link("topBorderImage", topBorderImage);
    fields.Link("textImage", textImage);
    fields.Link("backgroundImage", backgroundImage);
    fields.Link("tournamentPlayerView", tournamentPlayerView);
    fields.Link("titleText", titleText);
    fields.Link("chipsCaption", chipsCaption);
    fields.Link("chipsText", chipsText);
    fields.Link("winnerArea", winnerArea);
    fields.Operation("OnLeaveButtonPressed", _listener, &ITournamentEndGameListener::OnLeavenButtonPressed);
}

void TournamentEndGameView::SetWinner(bool isPlayerWinner, const TournamentWinnerPlayer& winnerPlayer) {
    topBorderImage->SetSprite(isPlayerWinner ? greenBannerSprite : redBannerSprite);
    textImage->SetSprite(isPlayerWinner ? greenTextSprite : redTextSprite);
    backgroundImage->SetSprite(isPlayerWinner ? greenBackgroundSprite : redBackgroundSprite);
    titleText->SetKey(isPlayerWinner ? "tournament_table_won" : "tournament_table_lost");

    const bool isKnown = !winnerPlayer.Chips.empty();
    winnerArea->SetActive(isKnown);
    if (!isKnown) return;
    chipsCaption->SetText(
        isPlayerWinner ? Util::Localized("tournament_table_you_own")
                       : Util::Localized("tournament_table_winner_owns", Util::NameInSentence(winnerPlayer.Name)));
    chipsText->SetText(Util::ChipFormat(winnerPlayer.Chips));
    tournamentPlayerView->Fill({.Name = winnerPlayer.Name,
                                .PicUrl = winnerPlayer.PicUrl,
                                .Level = winnerPlayer.Level,
                                .HasGoldCrown = winnerPlayer.HasGoldCrown,
                                .HasSilverCrown = winnerPlayer.HasSilverCrown,
                                .UserId = winnerPlayer.UserId});
}

}    // namespace Tessaro
