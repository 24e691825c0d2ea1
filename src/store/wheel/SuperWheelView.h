#pragma once
#include "store/wheel/BaseWheelView.h"

namespace Tessaro {

// A wheel with lightning around it while it spins.
class SuperWheelView : public BaseWheelView {
public:
    void StartSpinning(int winningIndex) override;
    void OnRewardReady() override;
    void Describe(engine::Fields& fields) override;

private:
    WheelType Type() const override { return WheelType::Super; }
    void ResetObject() override;
    void ResetLightning();

    engine::Ref<engine::Rectangle> frontLightning;
    engine::Ref<engine::Image> backLightning;
    engine::Ref<engine::Node> lampLightningAnimObject;
    engine::OwnedTween _frontGrowth, _backFlicker;
};

}    // namespace Tessaro
