#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "store/campaigns/ICampaignView.h"

namespace Tessaro {

// The offer at the table: a panel that hangs from the top edge, and a button that stays when it slides away.
class InGameCampaignView : public BaseView, public IInGameCampaignView {
public:
    void SetProduct(const ProductItem& product) override;
    void SetRemainingTime(std::int64_t seconds) override;
    bool Collapse(bool animated) override;
    void Expand(bool animated) override;
    void Show() override;
    void Describe(engine::Fields& fields) override;

private:
    void Slide(float position, bool animated);
    void OnTogglePressed();

    engine::Ref<engine::Rectangle> movable;
    engine::Ref<engine::Text> chipAmountText, timerText, priceText;
    engine::Ref<engine::Image> iconImage;
    engine::SpritePtr expandIcon, collapseIcon;
    float expandPosition = 0, duration = 0;
    bool isCollapsed = false;
    engine::OwnedTween _slide;
};

}    // namespace Tessaro
