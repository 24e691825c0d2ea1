#include "store/campaign_views/SubPackageCampaignView.h"

#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

void SubPackageItem::Describe(engine::Fields& fields) {
    fields.Link("amount", amount);
    fields.Link("amountLower", amountLower);
    fields.Link("price", price);
    fields.Link("lowerTab", lowerTab);
}

void SubPackageItem::Fill(const ProductItem& product) {
    price->SetText(product.Price());
    amount->SetText(product.Amount());
    const std::string before = product.AmountBeforeCampaign();
    amountLower->SetText(before);
    lowerTab->SetActive(!before.empty());
}

void SubPackageCampaignView::Describe(engine::Fields& fields) {
    CampaignView::Describe(fields);
    fields.Link("descriptionText", descriptionText, engine::Need::Optional);
    fields.Links("items", items);
    fields.Operation("OnPurchasePressed", this, &SubPackageCampaignView::OnPurchasePressed);
}

void SubPackageCampaignView::SetProducts(const ProductsData::Products& products) {
    _productItems = products;
    if (products.size() < items.size()) {
        Logger::Error("there must be at least 3 item to show in campaign.");
        return Hide();
    }
    for (std::size_t i = 0; i < items.size(); ++i) items[i]->Fill(*products[i]);
}

void SubPackageCampaignView::SetDescription(const std::string& text) {
    if (descriptionText) descriptionText->SetText(text);
}

void SubPackageCampaignView::OnPurchasePressed(int number) {
    if (number >= 0 && number < std::ssize(_productItems)) Purchase(_productItems[number]);
}

}    // namespace Tessaro
