/*
 * Opens the address of the link under the pointer at a click; a click beside the links does
 * nothing.
 */
#include "shell/utils/HyperlinkText.h"

#include "engine/scene/fields.h"
#include "shell/utils/UrlUtils.h"

namespace Tessaro {

void HyperlinkText::Describe(engine::Fields& fields) { fields.Link("tmpText", tmpText); }

void HyperlinkText::OnPointerClick(const engine::PointerEvent& event) {
    if (const auto link = tmpText->LinkAt(event.position)) UrlUtils::OpenUrl(*link);
}

}  // namespace Tessaro
