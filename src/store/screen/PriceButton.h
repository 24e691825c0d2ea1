#pragma once
#include <string>

#include "shell/ui/UiButton.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

// Base of the buttons that sell a package. The colour of the price follows the button's state.
class PriceButton : public UiButton {
public:
    const std::string& ProductId() const { return _productId; }

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void Describe(engine::Fields& fields) override;

protected:
    void ShowPrice(const ProductItem& product);
    void FillIn() override;
    void OnInteractChanged(bool interactable) override;

    engine::Ref<engine::Text> priceText;

private:
    engine::Color highlightedTextColor, disabledTextColor;

    engine::Color _defaultTextColor;
    std::string _productId;
};

}    // namespace Tessaro
