#include "store/campaign_views/CheapestCampaignView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

void CheapestCampaignView::Describe(engine::Fields& fields) {
    CampaignView::Describe(fields);
    fields.Link("chipAmountText", chipAmountText);
    fields.Link("priceAmountText", priceAmountText);
    fields.Operation("OnPurchasePressed", this, &CheapestCampaignView::OnPurchasePressed);
}

void CheapestCampaignView::SetProducts(const ProductsData::Products& products) {
    if (products.empty()) return;
    _productData = products.front();
    chipAmountText->SetText(Util::Localized("cheapest_campaign_chips", Util::ChipFormat(_productData->AmountAsLong())));
    const std::string price = _productData->Price(), currency = _productData->Currency();
    priceAmountText->SetText(price.find(currency) == price.npos ? price + " " + currency : price);
}

}    // namespace Tessaro
