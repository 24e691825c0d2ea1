#include "store/campaign_views/InGameCampaignView.h"

#include <utility>

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

void InGameCampaignView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("movable", movable);
    fields.Link("chipAmountText", chipAmountText);
    fields.Link("timerText", timerText);
    fields.Link("priceText", priceText);
    fields.Link("iconImage", iconImage);
    fields.Value("expandIcon", expandIcon);
    fields.Value("collapseIcon", collapseIcon);
    fields.Value("expandPosition", expandPosition);
    fields.Value("duration", duration);
    fields.Value("isCollapsed", isCollapsed, engine::Need::Optional);
    fields.Operation("OnTogglePressed", this, &InGameCampaignView::OnTogglePressed);
    fields.Operation("OnPurchasePressed", _listener, &IInGameCampaignListener::OnPurchaseButtonClicked);
}

void InGameCampaignView::SetProduct(const ProductItem& product) {
    priceText->SetText(product.Price());
    chipAmountText->SetText(product.Amount());
}

void InGameCampaignView::SetRemainingTime(std::int64_t seconds) {
    timerText->SetText(engine::Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60));
}

void InGameCampaignView::Show() {
    BaseView::Show();
    Expand(false);
}

bool InGameCampaignView::Collapse(bool animated) {
    constexpr float heightsAway = 1.1f;
    if (std::exchange(isCollapsed, true)) return false;
    iconImage->SetSprite(expandIcon);
    if (_listener) _listener->OnCollapseClicked();
    Slide(heightsAway * movable->SizeDelta().y, animated);
    return true;
}

void InGameCampaignView::Expand(bool animated) {
    if (!std::exchange(isCollapsed, false)) return;
    iconImage->SetSprite(collapseIcon);
    if (_listener) _listener->OnExpandClicked();
    Slide(expandPosition, animated);
}

void InGameCampaignView::Slide(float position, bool animated) {
    _slide = engine::MoveAnchored(movable->GetNode(), &engine::Vec2::y, position, animated ? duration : 0).Start();
}

void InGameCampaignView::OnTogglePressed() {
    if (_slide->IsRunning()) return;
    if (isCollapsed) Expand(true);
    else Collapse(true);
}

}    // namespace Tessaro
