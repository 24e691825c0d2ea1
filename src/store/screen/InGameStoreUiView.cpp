#include "store/screen/InGameStoreUiView.h"

#include <algorithm>

namespace Tessaro {

void InGameStoreUiView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("content", content);
    fields.Link("contentGroup", contentGroup);
    fields.Links("buttons", buttons);
    fields.Operation("OnBackButtonPressed", _listener, &IStoreListener::OnBackButtonPressed);
}

// Beside a notch the panel stands off the screen's edge, and has that much further to go.
float InGameStoreUiView::HiddenPosition() const {
    const engine::Rectangle& view = engine::Rectangle::Of(GetNode());
    const engine::Rect screen = view.WorldArea();
    const float safeRight = engine::Rectangle::Of(*content->GetNode().Parent()).WorldArea().Right();
    return content->Width() + (screen.Right() - safeRight) * view.Width() / screen.width;
}

engine::Motion InGameStoreUiView::SlideTo(float position) const {
    return engine::MoveAnchored(content->GetNode(), &engine::Vec2::x, position, AnimationDuration)
        .With(engine::Easing::OutQuad)
        .WholeNumbers();
}

void InGameStoreUiView::Show() {
    BaseView::Show();
    if (!_slide->IsRunning()) content->SetAnchoredPosition({HiddenPosition(), 0});
    contentGroup->SetTakesHits(true);
    _slide = SlideTo(0).Start();
}

void InGameStoreUiView::Hide() {
    contentGroup->SetTakesHits(false);
    _slide = SlideTo(HiddenPosition()).OnDone([this] { BaseView::Hide(); }).Start();
}

void InGameStoreUiView::SetProducts(const std::vector<StoreContentModel>& pages) {
    _clicks.clear();
    const auto chips = std::ranges::find(pages, EStoreSection::Chips, &StoreContentModel::Section);
    const ProductsData::Products products = chips == pages.end() ? ProductsData::Products() : chips->Products;
    for (auto next = products.rbegin(); next != products.rend() && _clicks.size() < buttons.size(); ++next) {
        const std::shared_ptr<ProductItem> product = *next;
        if (!product->IsStoreProduct || product->IsTapjoyOffer) continue;
        InGameStoreButton& button = *buttons[_clicks.size()];
        button.GetNode().SetActive(true);
        button.SetInteractable(true);
        button.SetProduct(*product);
        _clicks.push_back(button.AddOnClickListener([this, product] {
            if (_listener) _listener->OnBuyItemButtonClicked(product);
        }));
    }
    for (std::size_t unused = _clicks.size(); unused < buttons.size(); ++unused)
        buttons[unused]->GetNode().SetActive(false);
}

void InGameStoreUiView::EnableInteraction() {
    for (const auto& button : buttons) button->SetInteractable(true);
}

void InGameStoreUiView::DisableInteraction() {
    for (const auto& button : buttons) button->SetInteractable(false);
}

}    // namespace Tessaro
