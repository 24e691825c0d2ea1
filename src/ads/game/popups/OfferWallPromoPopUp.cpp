/*
 * Shows the offer wall promo with a background for the promoted currency and a button text for the
 * reward multiplier, both set by one SetData call. Describe ties the scene's fields and button
 * operations to the members and the listener, so it has to run before SetData uses the image and
 * the text.
 */
#include "ads/game/popups/OfferWallPromoPopUp.h"

#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void OfferWallPromoPopUp::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("backgroundImage", backgroundImage);
    fields.Value("chipBackgroundSprite", chipBackgroundSprite);
    fields.Value("diamondBackgroundSprite", diamondBackgroundSprite);
    fields.Link("promoButtonText", promoButtonText);
    fields.Operation("OnPromoPressed", _listener, &IOfferWallPromoPopUpListener::OnPromoButtonClicked);
    fields.Operation("OnClosePressed", _listener, &IOfferWallPromoPopUpListener::OnCloseButtonClicked);
}

void OfferWallPromoPopUp::SetData(PlacementType placementType, int multiplier) {
    // A placement other than ChipsOfferWall, None included, gets the diamond look.
    const bool isChips = placementType == PlacementType::ChipsOfferWall;
    backgroundImage->SetSprite(isChips ? chipBackgroundSprite : diamondBackgroundSprite);
    // The background is already set by now, but the button keeps the text it had.
    if (multiplier == 0)
        return Logger::Error(
            "[OfferWallPromoPopUp]::[SetButtonText]: If multiplier is 0, this popup shouldn't have been opened.");
    const char* plainText = isChips ? "tapjoy_promo_chip_default_text" : "tapjoy_promo_diamond_default_text";
    // For chips, 1 gives the plain chip text, while 3 gives the multiplier text with 3 passed in.
    promoButtonText->SetText(multiplier == 1 ? Util::Localized(plainText)
                                             : Util::Localized("tapjoy_promo_multiplier_text", multiplier));
}

}    // namespace Tessaro
