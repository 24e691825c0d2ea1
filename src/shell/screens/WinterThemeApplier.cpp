#include "shell/screens/WinterThemeApplier.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void WinterThemeApplier::Describe(engine::Fields& fields) { fields.Link("winterUIContainer", winterUIContainer); }

void WinterThemeApplierWithLights::StartAnimations() {
    if (lights.empty() || _lightSequence->IsRunning()) return;
    engine::Sequence sequence;
    for (std::size_t i = 0; i < lights.size(); ++i)
        sequence.Join(engine::FadeTo(lights[i]->GetNode(), i % 2 ? 0 : 1, 1));
    sequence.Loops(engine::Motion::Endless, engine::LoopKind::BackAndForth);
    _lightSequence = sequence.Start();
}

void WinterThemeApplierWithLights::Describe(engine::Fields& fields) {
    WinterThemeApplier::Describe(fields);
    fields.Links("lights", lights);
}

void WinterThemeApplierButtonBackground::Activate() {
    defaultIcon->SetActive(false);
    winterIcon->SetActive(true);
}

void WinterThemeApplierButtonBackground::Describe(engine::Fields& fields) {
    fields.Link("defaultIcon", defaultIcon);
    fields.Link("winterIcon", winterIcon);
}

}    // namespace Tessaro
