/*
 * Shows one page of the popup with either the free or the super wheel. Both ways of filling it go
 * through ShowWheel, which activates the wheel of the wanted type and hides the other before the
 * content is set.
 */
#include "store/wheel/FortuneWheelView.h"

#include <utility>

#include "engine/scene/fields.h"
#include "engine/scene/node.h"

namespace Tessaro {

void FortuneWheelView::Describe(engine::Fields& fields) {
    ScrollableView::Describe(fields);
    fields.Link("freeWheel", freeWheel);
    fields.Link("superWheel", superWheel);
    fields.Link("canvas", canvas);
}

// Both wheels are active in the file, so their pictures are ready when the popup opens.
void FortuneWheelView::OnStart() {
    // If the page was filled with a free wheel before it starts, the super wheel is already
    // inactive and the free one stays.
    if (superWheel->GetNode().IsActive()) freeWheel->Hide();
}

void FortuneWheelView::FillView(const BaseWheelView::Slots& slots, WheelType wheelType, WheelOffer offer) {
    ShowWheel(wheelType).FillView(slots, std::move(offer));
}

void FortuneWheelView::FillClaimableView(const BaseWheelView::Slots& slots, const ClaimableWheel& claimableWheel,
                                         bool isDoublePrized, SpinCallbacks callbacks) {
    ShowWheel(claimableWheel.Type).FillClaimableView(slots, claimableWheel, isDoublePrized, std::move(callbacks));
    // Only a page with a spin to claim is raised; FillView leaves the order as it was.
    SetCanvasOrder(FrontOrder);
}

void FortuneWheelView::SetCanvasOrder(int order) {
    const engine::DrawOrder wanted{engine::Layer::MiddleUI, order};
    if (canvas->GetOrder() != wanted) canvas->SetOrder(wanted);
}

BaseWheelView& FortuneWheelView::ShowWheel(WheelType type) {
    const bool isSuper = type == WheelType::Super;
    freeWheel->GetNode().SetActive(!isSuper);
    superWheel->GetNode().SetActive(isSuper);
    return isSuper ? *superWheel : *freeWheel;
}

}    // namespace Tessaro
