#pragma once
#include "engine/motion/easing.h"
#include "engine/ui/text.h"

namespace Tessaro {

// Bends the one line of text on its node along a curve.
class CurvedText : public engine::Component {
public:
    engine::Curve VertexCurve{{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}}};    // from left to right
    float AngleMultiplier = 1, SpeedMultiplier = 1;                                    // nothing uses these
    float CurveScale = 1;         // interface units that a value of 1 lifts a letter
    float ScaleMultiplier = 1;    // applied once, at the start

    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnLateUpdate(float) override { WarpIfChanged(); }
    void OnSizeChanged() override { WarpIfChanged(); }    // the layout phase comes after the late updates

private:
    float SecondValue() const { return VertexCurve.Keys().size() > 1 ? VertexCurve.Keys()[1].value : 0; }
    void WarpIfChanged();
    void Warp();

    engine::Text* m_TextComponent = nullptr;
    float _warpedScale = 0, _warpedValue = 0;
};

}    // namespace Tessaro
