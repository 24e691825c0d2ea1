/*
 * Shows one package: its amount with a chip icon, its price and a discount badge. Fill starts
 * FillItem, which writes the texts, waits a frame and then, if asked, plays a short wobble.
 */
#include "store/sections/OfferButton.h"

#include <algorithm>
#include <string>

#include "engine/base/format.h"
#include "engine/render/rich_text.h"
#include "shell/utils/TextIcons.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void OfferButton::Describe(engine::Fields& fields) {
    UiButton::Describe(fields);
    fields.Link("priceText", priceText);
    fields.Link("amountText", amountText);
    fields.Link("discountText", discountText);
    fields.Link("discountPanel", discountPanel);
}

engine::Routine OfferButton::FillItem(std::shared_ptr<ProductItem> product, bool animate) {
    ShowDiscount(product->GetDiscountOrAdvantagePercentage());
    amountText->SetText(
        engine::Format(AmountTextFormat, engine::Literal(product->Amount()), TextIcons::Tag(TextIcons::Chip)));
    priceText->SetText(product->Price());
    co_await engine::NextFrame{};
    if (!animate) co_return;
    // Stretches one way, then the other, and is back at normal size after 0.25 + 0.25 + 0.2 = 0.7
    // seconds.
    _wobble = engine::Sequence()
                  .Append(engine::ScaleTo(GetNode(), {1.05f, 0.93f, 1}, 0.25f))
                  .Append(engine::ScaleTo(GetNode(), {0.93f, 1.05f, 1}, 0.25f))
                  .Append(engine::ScaleTo(GetNode(), {1, 1, 1}, 0.2f))
                  .Start();
}

void OfferButton::ShowDiscount(int percentage) {
    constexpr int widthForDigits = 50, fewestDigits = 2;
    // Values from -1 to 1 hide the badge.
    const bool isWorthTelling = percentage > 1 || percentage < -1;
    discountPanel->SetActive(isWorthTelling);
    if (!isWorthTelling) return;
    const std::string digits = std::to_string(percentage);
    // Longer numbers get a smaller font: 25 gives 50 / 2 = 25, and 100 gives 50 / 3 = 16. A minus
    // sign counts as a digit, and a single digit is sized like two.
    const int size = widthForDigits / std::max(fewestDigits, static_cast<int>(digits.size()));
    discountText->SetText(engine::Format(DiscountTextFormat, Util::Localized("percentage", digits),
                                         Util::Localized("offer_button_advantage"), size));
}

}    // namespace Tessaro
