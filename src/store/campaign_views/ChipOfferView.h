#pragma once
#include "store/campaign_views/CampaignView.h"
#include "store/campaign_views/ChipOfferChipHolder.h"

namespace Tessaro {

// A row of products, the smallest first.
class ChipOfferView : public CampaignView {
public:
    void SetProducts(const ProductsData::Products& products) override;
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::Ref<ChipOfferChipHolder>> chipHolders;
    engine::Subscriptions _onPressed;
};

}    // namespace Tessaro
