#include "shell/ui/CurvedText.h"

#include <cmath>

#include "engine/scene/fields.h"

namespace Tessaro {

void CurvedText::Describe(engine::Fields& fields) {
    fields.Value("VertexCurve", VertexCurve, engine::Need::Optional);
    fields.Value("AngleMultiplier", AngleMultiplier, engine::Need::Optional);
    fields.Value("SpeedMultiplier", SpeedMultiplier, engine::Need::Optional);
    fields.Value("CurveScale", CurveScale, engine::Need::Optional);
    fields.Value("ScaleMultiplier", ScaleMultiplier, engine::Need::Optional);
}

void CurvedText::OnStart() {
    m_TextComponent = GetNode().Get<engine::Text>();
    CurveScale *= ScaleMultiplier;
    if (m_TextComponent) Warp();
}

void CurvedText::WarpIfChanged() {
    if (!m_TextComponent) return;
    if (m_TextComponent->HasChanged() || CurveScale != _warpedScale || SecondValue() != _warpedValue) Warp();
}

void CurvedText::Warp() {
    _warpedScale = CurveScale;
    _warpedValue = SecondValue();
    m_TextComponent->Rebuild();
    const engine::Rect line = m_TextComponent->Bounds();
    if (line.width <= 0) return;

    constexpr float step = 0.0001f;    // to the right, for the slope
    for (std::size_t i = 0; i < m_TextComponent->Letters().size(); ++i) {
        const auto& letter = m_TextComponent->Letters()[i];
        if (!letter.visible) continue;
        auto corners = letter.corners;
        const engine::Vec2 middle{(corners[0].x + corners[2].x) / 2, letter.baseline};
        const float place = (middle.x - line.x) / line.width;
        const float lift = VertexCurve.At(place) * CurveScale;
        const float angle = std::atan2(VertexCurve.At(place + step) * CurveScale - lift, step * line.width);
        const float sine = std::sin(angle), cosine = std::cos(angle);
        for (engine::Vec2& corner : corners) {
            const engine::Vec2 from = corner - middle;
            corner = middle + engine::Vec2{from.x * cosine - from.y * sine, from.x * sine + from.y * cosine + lift};
        }
        m_TextComponent->SetCorners(i, corners);
    }
}

}    // namespace Tessaro
