#include "store/screen/InGameStoreButton.h"

namespace Tessaro {

void InGameStoreButton::Describe(engine::Fields& fields) {
    PriceButton::Describe(fields);
    fields.Link("chipAmountText", chipAmountText);
    fields.Link("chipLowerAmountText", chipLowerAmountText);
    fields.Value("campaignAmountColor", campaignAmountColor);
    fields.Value("defaultAmountColor", defaultAmountColor);
}

void InGameStoreButton::SetProduct(const ProductItem& product) {
    const std::string before = product.AmountBeforeCampaign();
    const bool isFirst = ProductId().empty();
    const bool hasChanged = ProductId() != product.ProductId || chipAmountText->GetText() != product.Amount();
    ShowPrice(product);
    chipAmountText->SetText(product.Amount());
    chipAmountText->SetColor(before.empty() ? defaultAmountColor : campaignAmountColor);
    chipLowerAmountText->SetText(before);
    chipLowerAmountText->GetNode().SetActive(!before.empty());
    if (hasChanged && !isFirst) GiveTimeToLook();
}

}    // namespace Tessaro
