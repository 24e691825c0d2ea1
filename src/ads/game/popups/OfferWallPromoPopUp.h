/*
 * Splits the promo popup into a view interface that the controller drives through SetData, and a
 * listener interface through which button presses come back to it. The concrete view joins the
 * first to BaseView.
 */
#pragma once
#include "ads/game/ITapJoyService.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IOfferWallPromoPopUpListener {
    virtual ~IOfferWallPromoPopUpListener() = default;
    virtual void OnPromoButtonClicked() = 0;
    virtual void OnCloseButtonClicked() = 0;
};

struct IOfferWallPromoPopUp : IListenedView<IOfferWallPromoPopUpListener> {
    // Expects a multiplier of at least 1; with 0 an error is logged and the button text is not
    // set.
    virtual void SetData(PlacementType placementType, int multiplier) = 0;
};

class OfferWallPromoPopUp : public BaseView, public IOfferWallPromoPopUp {
public:
    void SetData(PlacementType placementType, int multiplier) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> backgroundImage;
    // Describe fills both, and SetData picks one by placement.
    engine::SpritePtr chipBackgroundSprite, diamondBackgroundSprite;
    engine::Ref<engine::Text> promoButtonText;
};

}    // namespace Tessaro
