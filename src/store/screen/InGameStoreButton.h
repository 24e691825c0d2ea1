#pragma once
#include "store/screen/PriceButton.h"

namespace Tessaro {

// A package of chips in the store at the table.
class InGameStoreButton : public PriceButton {
public:
    void SetProduct(const ProductItem& product);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> chipAmountText, chipLowerAmountText;    // now, and before a campaign
    engine::Color campaignAmountColor, defaultAmountColor;
};

}    // namespace Tessaro
