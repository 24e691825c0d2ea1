#include "store/screen/PriceButton.h"

namespace Tessaro {

void PriceButton::Describe(engine::Fields& fields) {
    UiButton::Describe(fields);
    fields.Link("priceText", priceText);
    fields.Value("highlightedTextColor", highlightedTextColor);
    fields.Value("disabledTextColor", disabledTextColor);
}

void PriceButton::FillIn() {
    UiButton::FillIn();
    _defaultTextColor = priceText->GetColor();
}

void PriceButton::ShowPrice(const ProductItem& product) {
    _productId = product.ProductId;
    priceText->SetText(product.Price());
}

void PriceButton::OnPointerDown(const engine::PointerEvent& event) {
    UiButton::OnPointerDown(event);
    if (IsInteractable()) priceText->SetColor(highlightedTextColor);
}

void PriceButton::OnPointerUp(const engine::PointerEvent& event) {
    UiButton::OnPointerUp(event);
    if (IsInteractable()) priceText->SetColor(_defaultTextColor);
}

void PriceButton::OnInteractChanged(bool interactable) {
    UiButton::OnInteractChanged(interactable);
    priceText->SetColor(interactable ? _defaultTextColor : disabledTextColor);
}

}    // namespace Tessaro
