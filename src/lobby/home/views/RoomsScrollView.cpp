#include "lobby/home/views/RoomsScrollView.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

void RoomsScrollView::Describe(engine::Fields& fields) {
    fields.Links("roomCards", roomCards);
    fields.Link("canvasGroup", canvasGroup);
    fields.Link("scrollRect", scrollRect);
}

void RoomsScrollView::OnCreated() { canvasGroup->SetOpacity(_hasItems ? 1 : 0); }

void RoomsScrollView::SetItems(const MenuItems& items) {
    for (const auto& card : roomCards) {
        const auto item = std::ranges::find_if(items, [&](const auto& each) { return card->IsFor(*each); });
        card->GetNode().SetActive(item != items.end());
        if (item != items.end()) card->SetMenuItem(*item);
    }
    _hasItems = true;
    canvasGroup->SetOpacity(1);
    InitializeCards();
    CenterContent();
}

void RoomsScrollView::UpdateMenuItem(const MenuItem& item) {
    const auto card = std::ranges::find_if(roomCards, [&](const auto& each) { return each->IsFor(item); });
    if (card != roomCards.end() && (*card)->GetNode().IsActive()) (*card)->UpdateContent();
}

void RoomsScrollView::RedrawLayout() {
    StopRoutine(_layout);
    _layout = StartRoutine(LayOut());
}

engine::Routine RoomsScrollView::LayOut() {
    co_await engine::NextFrame();    // what changed around the strip has its size by then
    CenterContent();
    InitializeCards();
}

// The viewport is scaled together with its content, so the strip's scale doesn't count.
void RoomsScrollView::CenterContent() {
    engine::Rectangle& content = *scrollRect->Content();
    content.LayoutNow();
    const float offset = (content.Width() - content.ParentSize().x) / 2;
    scrollRect->SetHorizontal(offset > 0);
    content.SetAnchoredPosition({-offset, 0});
}

void RoomsScrollView::InitializeCards() {
    for (const auto& card : roomCards) card->Initialize();
}

}    // namespace Tessaro
