#pragma once
#include <cstddef>
#include <functional>
#include <memory>
#include <vector>

#include "shell/ui/UiButton.h"
#include "store/models/StoreData.h"

namespace Tessaro {

// A package on a page of the store, or the way to the offer wall.
class StoreGridCellView : public engine::Component {
public:
    using PurchaseHandler = std::function<void(EStoreSection, const std::shared_ptr<ProductItem>&)>;

    // `position` chooses the picture.
    void SetProduct(const std::shared_ptr<ProductItem>& product, std::size_t position, const StoreContentModel& page,
                    PurchaseHandler onPurchase);
    void Clear();
    void SetActive(bool active) { GetNode().SetActive(active); }

    void OnUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    void ShowSection(std::size_t position);
    void ShowCampaign();
    void OnPurchaseClicked();

    engine::Ref<engine::Text> amountText, priceText;
    engine::Ref<engine::Image> icon;
    engine::Ref<UiButton> button;
    // The turning light, the amount before a campaign, and the discount. The offer wall's cell has none of them.
    engine::Ref<engine::Node> light, campaignParent, discountParent;
    engine::Ref<engine::Text> campaignAmountText, discountAmountText;
    std::vector<engine::SpritePtr> chipsIcon, diamondsIcon;
    std::vector<engine::Ref<engine::Node>> chipsOnly, diamondsOnly;    // what else differs between the two pages

    std::shared_ptr<ProductItem> _product;
    EStoreSection _section = EStoreSection::None;
    PurchaseHandler _onPurchase;
    float _lightAngle = 0;
};

}    // namespace Tessaro
