#include "store/wheel/SuperWheelView.h"

#include "engine/scene/fields.h"
#include "engine/scene/node.h"

namespace Tessaro {

void SuperWheelView::Describe(engine::Fields& fields) {
    BaseWheelView::Describe(fields);
    fields.Link("frontLightning", frontLightning);
    fields.Link("backLightning", backLightning);
    fields.Link("lampLightningAnimObject", lampLightningAnimObject);
}

void SuperWheelView::StartSpinning(int winningIndex) {
    constexpr float smallRing = 400, largeRing = 850, growthSeconds = 1.2f;
    constexpr float flickerSeconds = 0.3f, dimmed = 0.55f;
    constexpr int flickers = 16;
    BaseWheelView::StartSpinning(winningIndex);
    lampLightningAnimObject->SetActive(true);
    frontLightning->SetSize({smallRing, smallRing});
    _frontGrowth = ResizeTo(frontLightning->GetNode(), {largeRing, largeRing}, growthSeconds).WholeNumbers().Start();
    _backFlicker = engine::Sequence()
                       .Append(FadeTo(backLightning->GetNode(), 1, flickerSeconds))
                       .Append(FadeTo(backLightning->GetNode(), dimmed, flickerSeconds))
                       .Loops(flickers)
                       .Start();
}

void SuperWheelView::OnRewardReady() {
    BaseWheelView::OnRewardReady();
    ResetLightning();
}

void SuperWheelView::ResetObject() {
    BaseWheelView::ResetObject();
    ResetLightning();
    lampLightningAnimObject->SetActive(false);
}

void SuperWheelView::ResetLightning() {
    _frontGrowth = {};
    _backFlicker = {};
    frontLightning->SetSize({1, 1});
    backLightning->SetAlpha(0);
}

}    // namespace Tessaro
