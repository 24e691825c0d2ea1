#pragma once
#include "store/campaign_views/CampaignView.h"
#include "store/campaign_views/ChipOfferChipHolder.h"

namespace Tessaro {

// One product with its discount. New players get a title of their own.
class AutoCampaignView : public CampaignView, public IAutoCampaignView {
public:
    static constexpr int FreshUserGroup = 3;

    void SetProducts(const ProductsData::Products& products) override;
    void SetGroup(int group) override;
    void SetLanguage(const std::string& langCode) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<ChipOfferChipHolder> chipHolder;
    engine::Ref<engine::Text> discountText;
    bool hasPercentageInDiscountText = true;    // else the badge's picture has the % sign
    // A design without these looks the same for all groups.
    engine::Ref<engine::Image> freshUserTitle;
    engine::SpritePtr freshUserTitleTr, freshUserTitleEn;
    std::vector<engine::Ref<engine::Node>> freshUsersOnly, othersOnly;
    engine::Subscription _onPressed;
};

}    // namespace Tessaro
