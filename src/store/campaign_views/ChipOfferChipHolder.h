#pragma once
#include <memory>
#include <vector>

#include "engine/base/event.h"
#include "engine/ui/text.h"

namespace Tessaro {

struct ProductItem;

// A product of a campaign: its chips, the price before and the price now.
class ChipOfferChipHolder : public engine::Component {
public:
    engine::Event<std::shared_ptr<ProductItem>> OnButtonPressed;

    void SetProduct(std::shared_ptr<ProductItem> product);
    void Describe(engine::Fields& fields) override;

protected:
    virtual std::string AmountText(std::int64_t chips) const;

private:
    void OnPurchasePressed() { OnButtonPressed.Raise(_product); }

    engine::Ref<engine::Text> chipAmountText, oldPriceText, newPriceText;
    std::vector<engine::Ref<engine::Node>> discountedOnly;
    std::shared_ptr<ProductItem> _product;
};

// A ChipOfferChipHolder with a choice of how the chips are written.
class ChipOfferChipHolderNew : public ChipOfferChipHolder {
public:
    void Describe(engine::Fields& fields) override;

private:
    std::string AmountText(std::int64_t chips) const override;

    bool isChipFormatTypeLong = false, isLocalizedChipText = false;
};

}    // namespace Tessaro
