#pragma once
#include "store/campaign_views/CampaignView.h"

namespace Tessaro {

// A package, with what it held before the campaign.
class SubPackageItem : public engine::Component {
public:
    void Fill(const ProductItem& product);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> amount, amountLower, price;
    engine::Ref<engine::Node> lowerTab;    // shown when the campaign has changed the amount
};

class SubPackageCampaignView : public CampaignView, public ISubPackageCampaignView {
public:
    void SetProducts(const ProductsData::Products& products) override;
    void SetDescription(const std::string& text) override;
    void Describe(engine::Fields& fields) override;

private:
    void OnPurchasePressed(int number);

    engine::Ref<engine::Text> descriptionText;    // may be null
    std::vector<engine::Ref<SubPackageItem>> items;
    ProductsData::Products _productItems;
};

}    // namespace Tessaro
