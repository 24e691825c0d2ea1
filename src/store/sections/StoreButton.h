#pragma once
#include <memory>
#include <string>

#include "store/screen/PriceButton.h"

namespace Tessaro {

enum class ProductType { Chip = 0, Diamond = 1 };

// A package in a section of the list-style store.
class StoreButton : public PriceButton {
public:
    enum class StoreButtonType { Regular = 0, Advantageous = 1, Popular = 2 };

    void SetProduct(const std::shared_ptr<ProductItem>& product, ProductType productType);
    void Test_SetupCampaignView();    // for developers: shows the product as if a campaign had doubled it

    void Describe(engine::Fields& fields) override;

protected:
    virtual void SetupCampaignView(const ProductItem& product);
    std::string WithIcon(const std::string& amount) const;

    engine::Ref<engine::Text> chipAmountText;    // in a campaign the amount before it, struck through
    engine::Ref<engine::Text> campaignChipAmountText;
    engine::Ref<engine::Rectangle> chipsImage;
    engine::Ref<engine::Image> campaignRedLine;

private:
    StoreButtonType buttonType = StoreButtonType::Regular;
    engine::Ref<engine::Rectangle> advantagePackImage;    // may be left out

    std::shared_ptr<ProductItem> _product;
    ProductType _productType = ProductType::Chip;
};

const engine::EnumNames& NamesOf(StoreButton::StoreButtonType);

}    // namespace Tessaro
