#include "social/gifts/GiftSectionView.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

void GiftSectionView::TabTemplate::Describe(engine::Fields& fields) {
    fields.Value("category", category);
    fields.Link("item", item);
}

void GiftSectionView::Describe(engine::Fields& fields) { fields.Records("tabTemplates", tabTemplates); }

void GiftSectionView::CreateCells(std::vector<Gift> gifts, Atlases atlases, const GiftConditions& conditions) {
    _giftCells.emplace();
    std::erase_if(gifts, [](const Gift& gift) { return gift.Price == 0; });
    std::ranges::stable_sort(gifts, [](const Gift& a, const Gift& b) {
        return a.Category != b.Category ? a.Category > b.Category : a.Price < b.Price;
    });
    for (const Gift& gift : gifts) {
        const auto found = std::ranges::find(tabTemplates, static_cast<int>(gift.Category), &TabTemplate::category);
        if (found == tabTemplates.end()) continue;
        const engine::Node& original = found->item->GetNode();
        const engine::Ref<engine::Node> node = original.Copy(original.Parent());
        node->SetActive(true);
        auto& cell = *node->Get<GiftItem>();
        cell.SetSection(this);
        _giftCells->push_back(&cell);
        if (!atlases.Base) continue;
        engine::SpritePtr sprite = atlases.Base->Find(gift.ImageName);
        if (!sprite && atlases.Theme) sprite = atlases.Theme->Find(gift.ImageName);
        cell.SetGift(sprite, gift, conditions);
    }
}

void GiftSectionView::RefreshCells(const GiftConditions& conditions) {
    if (!_giftCells) return;
    for (const auto& cell : *_giftCells) cell->Refresh(conditions);
}

void GiftSectionView::OnGiftClicked(int id) {
    if (_listener) _listener->OnGiftSelected(id);
}

// A profile that opens shows the last tab for a moment. The delay keeps that from being reported.
engine::Routine GiftSectionView::ReportEnabled() {
    constexpr double delay = 0.25;
    co_await engine::Seconds{delay};
    if (_listener) _listener->OnGiftSectionEnabled();
}

}    // namespace Tessaro
