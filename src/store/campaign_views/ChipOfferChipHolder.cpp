#include "store/campaign_views/ChipOfferChipHolder.h"

#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

void ChipOfferChipHolder::Describe(engine::Fields& fields) {
    fields.Link("chipAmountText", chipAmountText);
    fields.Link("oldPriceText", oldPriceText);
    fields.Link("newPriceText", newPriceText);
    fields.Links("discountedOnly", discountedOnly);
    fields.Operation("OnPurchasePressed", this, &ChipOfferChipHolder::OnPurchasePressed);
}

void ChipOfferChipHolder::SetProduct(std::shared_ptr<ProductItem> product) {
    _product = std::move(product);
    chipAmountText->SetText(AmountText(_product->AmountAsLong()));
    oldPriceText->SetText(_product->OldPrice());
    newPriceText->SetText(_product->Price());
    for (const auto& node : discountedOnly) node->SetActive(_product->HasDiscount());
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
