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

}    // namespace Tessaro
