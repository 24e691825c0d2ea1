#pragma once
#include <memory>

#include "engine/motion/tween.h"
#include "shell/ui/UiButton.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

// One package of chips on offer, with a badge that says how much better it is than usual.
class OfferButton : public UiButton {
public:
    static constexpr const char *DiscountTextFormat = "<size={2}>{0}</size>\n<size=10>{1}</size>",
                                *AmountTextFormat = "{0}<space=5>{1}";

    void Fill(const std::shared_ptr<ProductItem>& product, bool animate = true) {
        StartRoutine(FillItem(product, animate));
    }
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine FillItem(std::shared_ptr<ProductItem> product, bool animate);
    void ShowDiscount(int percentage);

    engine::Ref<engine::Text> priceText, amountText, discountText;
    engine::Ref<engine::Node> discountPanel;

    engine::OwnedTween _wobble;
};

}    // namespace Tessaro
