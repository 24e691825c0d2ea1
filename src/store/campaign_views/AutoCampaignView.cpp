#include "store/campaign_views/AutoCampaignView.h"

#include <cmath>

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/utils/Util.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

void AutoCampaignView::Describe(engine::Fields& fields) {
    CampaignView::Describe(fields);
    fields.Link("chipHolder", chipHolder);
    fields.Link("discountText", discountText);
    fields.Value("hasPercentageInDiscountText", hasPercentageInDiscountText, engine::Need::Optional);
    fields.Link("freshUserTitle", freshUserTitle, engine::Need::Optional);
    fields.Value("freshUserTitleTr", freshUserTitleTr, engine::Need::Optional);
    fields.Value("freshUserTitleEn", freshUserTitleEn, engine::Need::Optional);
    fields.Links("freshUsersOnly", freshUsersOnly, engine::Need::Optional);
    fields.Links("othersOnly", othersOnly, engine::Need::Optional);
}

void AutoCampaignView::SetProducts(const ProductsData::Products& products) {
    if (products.empty()) return;
    chipHolder->SetProduct(products.front());
    _onPressed = chipHolder->OnButtonPressed.Subscribe([this](const auto& product) { Purchase(product); });
    const std::string discount = engine::Format("{0}", std::floor(products.front()->Discount()));
    discountText->SetText(hasPercentageInDiscountText ? Util::Localized("percentage", discount) : discount);
}

void AutoCampaignView::SetGroup(int group) {
    for (const auto& node : freshUsersOnly) node->SetActive(group == FreshUserGroup);
    for (const auto& node : othersOnly) node->SetActive(group != FreshUserGroup);
}

void AutoCampaignView::SetLanguage(const std::string& langCode) {
    CampaignView::SetLanguage(langCode);
    if (freshUserTitle) freshUserTitle->SetSprite(langCode == "tr" ? freshUserTitleTr : freshUserTitleEn);
}

}    // namespace Tessaro
