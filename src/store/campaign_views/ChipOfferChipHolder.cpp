#include "store/campaign_views/ChipOfferChipHolder.h"

#include "engine/base/number_text.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

// "TRY 235,26" beside "₺79,99" becomes "₺235,26": the amount as the store writes the price now.
static std::string InNotationOf(const std::string& price, const std::string& oldPrice) {
    constexpr std::string_view digits = "0123456789";
    const auto first = price.find_first_of(digits), last = price.find_last_of(digits);
    const auto amountStart = oldPrice.find_first_of(digits);
    float amount = 0;
    if (first == price.npos || amountStart == oldPrice.npos ||
        !engine::TryParseNumber(oldPrice.substr(amountStart), engine::NumberStyle::Float, amount,
                                engine::Culture::Current()))
        return oldPrice;
    const auto mark = price.find_last_of(".,", last);
    const bool hasMark = mark != price.npos && mark > first, hasCents = hasMark && last - mark == 2;
    const engine::Culture& culture = !hasMark                           ? engine::Culture::Current()
                                     : (price[mark] == ',') == hasCents ? engine::Culture::TrTr()
                                                                        : engine::Culture::EnUs();
    const char* format = hasCents ? "N2" : hasMark ? "N0" : "0.##";
    return price.substr(0, first) + engine::NumberText(amount, format, culture) + price.substr(last + 1);
}

void ChipOfferChipHolder::Describe(engine::Fields& fields) {
    fields.Link("chipAmountText", chipAmountText);
    fields.Link("oldPriceText", oldPriceText);
    fields.Link("newPriceText", newPriceText);
    fields.Operation("OnPurchasePressed", this, &ChipOfferChipHolder::OnPurchasePressed);
}

void ChipOfferChipHolder::SetProduct(std::shared_ptr<ProductItem> product) {
    _product = std::move(product);
    chipAmountText->SetText(AmountText(_product->AmountAsLong()));
    oldPriceText->SetText(InNotationOf(_product->Price(), _product->OldPrice()));
    newPriceText->SetText(_product->Price());
    Logger::Info("ChipOfferChipHolder.UpdateFields: OldPrice: {0}, Price: {1}", _product->OldPrice(),
                 _product->Price());
}

std::string ChipOfferChipHolder::AmountText(std::int64_t chips) const { return Util::ChipFormat(chips); }

void ChipOfferChipHolderNew::Describe(engine::Fields& fields) {
    ChipOfferChipHolder::Describe(fields);
    fields.Value("isChipFormatTypeLong", isChipFormatTypeLong, engine::Need::Optional);
    fields.Value("isLocalizedChipText", isLocalizedChipText, engine::Need::Optional);
}

std::string ChipOfferChipHolderNew::AmountText(std::int64_t chips) const {
    const std::string number = isChipFormatTypeLong ? Util::NumberToString(chips) : Util::ChipFormat(chips);
    return isLocalizedChipText ? Util::Localized("campaign_chips", number) : number;
}

}    // namespace Tessaro
