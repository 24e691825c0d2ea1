/*
 * Finds the link under a click on the node's text and opens it, and prepares addresses for use
 * inside a link tag.
 */
#include "shell/ui/RichTextLinkOpener.h"

#include "shell/utils/UrlUtils.h"

namespace Tessaro {

void RichTextLinkOpener::OnCreated() {
    if (auto* text = LinkedText()) text->SetHittable(true);    // texts let presses through
}

void RichTextLinkOpener::OnPointerClick(const engine::PointerEvent& event) {
    const auto* text = LinkedText();
    if (const auto link = text ? text->LinkAt(event.position) : std::nullopt) UrlUtils::OpenUrl(*link);
}

// Replaces just quotes and angle brackets, so a"b becomes a%22b. Percent signs are copied, which
// keeps an address that is already encoded from being encoded twice.
std::string LinkAddress(std::string_view address) {
    std::string safe;
    for (const char character : address) {
        if (character == '"') safe += "%22";
        else if (character == '<') safe += "%3C";
        else if (character == '>') safe += "%3E";
        else safe += character;
    }
    return safe;
}

}    // namespace Tessaro
