#include "store/campaign_views/ChipOfferView.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

void ChipOfferView::Describe(engine::Fields& fields) {
    CampaignView::Describe(fields);
    fields.Links("chipHolders", chipHolders);
}

void ChipOfferView::SetProducts(const ProductsData::Products& products) {
    ProductsData::Products sorted = products;
    std::ranges::stable_sort(sorted, {}, &ProductItem::AmountAsLong);
    _onPressed.Clear();
    for (std::size_t i = 0; i < chipHolders.size(); ++i) {
        chipHolders[i]->GetNode().SetActive(i < sorted.size());
        if (i >= sorted.size()) continue;
        chipHolders[i]->SetProduct(sorted[i]);
        _onPressed.Add(chipHolders[i]->OnButtonPressed, [this](const auto& product) { Purchase(product); });
    }
}

}    // namespace Tessaro
