#include "web_api/responses/FetchProductsResponse.h"

namespace Tessaro {

void CampaignDetails::Describe(engine::JsonFields& fields) {
    fields("group_id", GroupId);
    fields("countdown", Countdown);
}

void CampaignPackage::Describe(engine::JsonFields& fields) {
    fields("product", Product);
    fields("campaign", Campaign);
}

std::vector<std::shared_ptr<ProductItem>> ProductPackage::Products() const {
    auto products = _products;
    std::erase(products, nullptr);
    return products;
}

void ProductPackage::Describe(engine::JsonFields& fields) {
    fields("products", _products);
    fields("ab_test_group", AbTestGroup);
    fields("popup_url", PopupURL);
    fields(" rules", _rulesAfterBlank);
    fields("rules", _rules);
    fields("campaign_details", CampaignDetails);
}

void FetchProductsResponse::Describe(engine::JsonFields& fields) {
    fields("DEFAULT", Default);
    fields("AUTO_CAMPAIGN", AutoCampaign);
    fields("CHIP_OFFER", ChipOffer);
    fields("AlMOST_FREE", AlmostFree);    // the backend spells it so
    fields("DIAMONDS", Diamonds);
    fields("OPTIMIZATION", Optimization);
    fields("WHEEL", Wheel);
}

}    // namespace Tessaro
