/*
 * Fills one offer of hearts with its text, price, currency and a picture that suits the number of
 * hearts.
 */
#include "social/tournament/views/TournamentOfferItem.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void TournamentOfferItem::Describe(engine::Fields& fields) {
    fields.Link("titleText", titleText);
    fields.Link("costText", costText);
    fields.Link("currencyImage", currencyImage);
    fields.Link("heartsImage", heartsImage);
    fields.Value("diamondSprite", diamondSprite);
    fields.Value("coinSprite", coinSprite);
    fields.Value("heartsSprites", heartsSprites);
}

void TournamentOfferItem::Fill(bool isDiamondPurchase, std::int64_t price, int lifeCount) {
    titleText->SetText(Util::Localized("tournament_offer_text", lifeCount));
    costText->SetText(Util::ChipFormat(price));
    currencyImage->SetSprite(isDiamondPurchase ? diamondSprite : coinSprite);
    // The count is turned into an index from 0 and kept within the list: with 3 sprites, 2 hearts
    // take the second, 5 the third, and 0 the first.
    heartsImage->SetSprite(heartsSprites[std::clamp(lifeCount, 1, static_cast<int>(heartsSprites.size())) - 1]);
}

}    // namespace Tessaro
