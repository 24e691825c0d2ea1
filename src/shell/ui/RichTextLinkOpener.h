#pragma once
#include <string>

#include "engine/input/pointer.h"
#include "engine/ui/text.h"

namespace Tessaro {

// Opens the links in the rich text of its own node, outside the application.
class RichTextLinkOpener : public engine::Component, public engine::PointerClickHandler {
public:
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnCreated() override;

protected:
    virtual engine::Text* LinkedText() const { return GetNode().Get<engine::Text>(); }
};

// An address for a text's <link="{0}">. One that comes from a server must not be able to end the tag.
std::string LinkAddress(std::string_view address);

}    // namespace Tessaro
