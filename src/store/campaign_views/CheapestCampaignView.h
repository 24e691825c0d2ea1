#pragma once
#include "store/campaign_views/CampaignView.h"

namespace Tessaro {

class CheapestCampaignView : public CampaignView {
public:
    void SetProducts(const ProductsData::Products& products) override;
    void Describe(engine::Fields& fields) override;

private:
    void OnPurchasePressed() { Purchase(_productData); }

    engine::Ref<engine::Text> chipAmountText, priceAmountText;
    std::shared_ptr<ProductItem> _productData;
};

}    // namespace Tessaro
