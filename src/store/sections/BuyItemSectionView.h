#pragma once
#include <cstdint>
#include <vector>

#include "store/sections/StoreButton.h"
#include "store/sections/StoreSectionView.h"

namespace Tessaro {

// A row of packages.
class BuyItemSectionView : public StoreSectionView {
public:
    // Buttons beyond the products stay as they are.
    void SetProducts(const ProductsData::Products& products, std::int64_t minimumAmount, ProductType productType);
    void MakeIdleAnimation() override;    // of one button, by chance

    void Describe(engine::Fields& fields) override;

private:
    void SetInteractable(bool interactable) override;
    void Animate(std::size_t index, float delay) const;

    std::vector<engine::Ref<StoreButton>> buttons;

    std::vector<engine::Subscription> _clicks;    // by button
};

}    // namespace Tessaro
