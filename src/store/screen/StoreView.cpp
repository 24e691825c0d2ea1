/*
 * Keeps the selected tab, the section in view and the listener in step. Requests to open a section
 * and taps on a tab lead to OpenSection, which scrolls the adapter, while the adapter's own snaps
 * arrive in OnSnapped. Both paths record the result in _current and report it through
 * UpdateTabsActivity. Purchases and partner codes go from the adapter's events, subscribed to in
 * OnCreated, to the listener.
 */
#include "store/screen/StoreView.h"

#include <algorithm>
#include <utility>

#include "engine/scene/fields.h"

namespace Tessaro {

void StoreView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("adapter", adapter);
    fields.Links("tabButtons", tabButtons);
    fields.Operation("OnSectionTabSelected", this, &StoreView::OnSectionTabSelected);
    fields.Operation("OnBackButtonPressed", _listener, &IStoreListener::OnBackButtonPressed);
}

void StoreView::OnCreated() {
    _subscriptions.Add(adapter->OnPurchase, std::bind_front(&StoreView::OnPurchaseClicked, this));
    _subscriptions.Add(adapter->OnCodeVerify, std::bind_front(&StoreView::OnCodeVerify, this));
    _subscriptions.Add(adapter->OnSnapped, [this] { OnSnapped(); });
}

void StoreView::Hide() {
    BaseView::Hide();
    // Forgetting the section lets SetSectionActive open the same one again after the screen was
    // hidden.
    _current = EStoreSection::None;
}

void StoreView::SetSectionActive(EStoreSection section) {
    if (std::exchange(_current, section) != section) StartRoutine(OpenSectionAfterLayout());
}

engine::Routine StoreView::OpenSectionAfterLayout() {
    // Kept across the wait, during which _current may change.
    const EStoreSection section = _current;
    co_await engine::EndOfFrame{};
    GiveTimeToLook(GetNode());    // the tabs lie where the buttons were that open the store
    OpenSection(section);
}

void StoreView::SetPartnerStatus(EStoreSection section, bool active) {
    const auto tab = std::ranges::find(tabButtons, section, [](const auto& button) { return button->StoreSection(); });
    if (tab != tabButtons.end()) (*tab)->SetActive(active);
}

void StoreView::OnSectionTabSelected(EStoreSection section) {
    // _current may lag behind the page in view, so it is read again first; tapping the tab of the
    // visible section then does nothing.
    _current = adapter->SectionInView();
    if (_current != section) OpenSection(section);
}

// A section without a page leaves the one in view selected.
void StoreView::OpenSection(EStoreSection section) {
    if (!adapter->HasPages()) return;
    _current = adapter->ScrollTo(section) ? section : adapter->SectionInView();
    UpdateTabsActivity(_current);
}

void StoreView::OnSnapped() {
    const EStoreSection inView = adapter->SectionInView();
    // A snap that ends on the recorded section changes no tab and tells the listener nothing.
    if (std::exchange(_current, inView) != inView) UpdateTabsActivity(inView);
}

void StoreView::UpdateTabsActivity(EStoreSection section) {
    for (const auto& tab : tabButtons) tab->SetSelected(tab->StoreSection() == section);
    if (_listener) _listener->OnStoreTabChanged(section);
}

void StoreView::OnPurchaseClicked(EStoreSection section, const std::shared_ptr<ProductItem>& product) {
    if (!_listener) return;
    if (product->IsTapjoyOffer) _listener->OnTapJoyButtonClicked(EStoreExtension::GetPlacementType(section));
    else _listener->OnBuyItemButtonClicked(product);
}

void StoreView::OnCodeVerify(EStoreSection section, const std::string& code) {
    if (_listener) _listener->OnPartnerCodeSubmitted(section, code);
}

}    // namespace Tessaro
