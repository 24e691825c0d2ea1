#pragma once
#include "engine/ui/canvas.h"
#include "store/wheel/BaseWheelView.h"

namespace Tessaro {

// One page of the wheels' popup. It has a wheel of each type, and shows the one it is filled with.
class FortuneWheelView : public ScrollableView {
public:
    static constexpr int FrontOrder = 1000;

    void FillView(const BaseWheelView::Slots& slots, WheelType wheelType, WheelOffer offer);
    void FillClaimableView(const BaseWheelView::Slots& slots, const ClaimableWheel& claimableWheel, bool isDoublePrized,
                           SpinCallbacks callbacks);
    void SetCanvasOrder(int order);

    void Describe(engine::Fields& fields) override;
    void OnStart() override;

private:
    BaseWheelView& ShowWheel(WheelType type);

    engine::Ref<BaseWheelView> freeWheel, superWheel;
    engine::Ref<engine::Canvas> canvas;
};

}    // namespace Tessaro
