#pragma once
#include "engine/input/pointer.h"
#include "engine/ui/text.h"

namespace Tessaro {

// Opens the links of a rich text outside the application.
class HyperlinkText : public engine::Component, public engine::PointerClickHandler {
public:
    void OnPointerClick(const engine::PointerEvent& event) override;
    void Describe(engine::Fields& fields) override;
    void OnCreated() override { tmpText->SetHittable(true); }    // texts let presses through

private:
    engine::Ref<engine::Text> tmpText;
};

}  // namespace Tessaro
