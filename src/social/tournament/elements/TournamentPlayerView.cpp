/*
 * Puts a player's data on a card. Frame and crowns are set on every Fill, also when no crown was
 * won, so a card can be filled again for another player.
 */
#include "social/tournament/elements/TournamentPlayerView.h"

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"

namespace Tessaro {

void TournamentPlayerView::Describe(engine::Fields& fields) {
    fields.Link("nameText", nameText);
    fields.Link("levelText", levelText);
    fields.Link("picture", picture, engine::Need::Optional);
    fields.Link("frame", frame);
    fields.Value("defaultFrame", defaultFrame);
    fields.Value("silverFrame", silverFrame);
    fields.Value("goldFrame", goldFrame);
    fields.Link("silverCrown", silverCrown);
    fields.Link("goldCrown", goldCrown);
}

void TournamentPlayerView::Fill(const TournamentMatchMakePlayer& player) {
    nameText->SetText(player.Name);
    levelText->SetText(player.Level);
    // Cards without a linked picture still get their texts, frame and crown.
    if (picture) ShowPlayerPicture(*picture, player.UserId, player.PicUrl);
    // Gold outranks silver: a player with both crowns gets the gold frame and only the gold crown.
    const bool isGold = player.HasGoldCrown, isSilver = player.HasSilverCrown && !isGold;
    frame->SetSprite(isGold ? goldFrame : isSilver ? silverFrame : defaultFrame);
    goldCrown->SetActive(isGold);
    silverCrown->SetActive(isSilver);
}

}    // namespace Tessaro
