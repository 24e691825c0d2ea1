#pragma once
#include "engine/input/pointer.h"

namespace Tessaro {

// Opens the links in the rich text of its own node.
class RichTextLinkOpener : public engine::Component, public engine::PointerClickHandler {
public:
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnCreated() override;
};

}  // namespace Tessaro
