#pragma once
#include "engine/scene/fields.h"
#include "shell/ui/RichTextLinkOpener.h"

namespace Tessaro {

// Opens the links of the rich text that its view names.
class HyperlinkText : public RichTextLinkOpener {
public:
    void Describe(engine::Fields& fields) override { fields.Link("tmpText", tmpText); }

private:
    engine::Text* LinkedText() const override { return tmpText.Get(); }

    engine::Ref<engine::Text> tmpText;
};

}    // namespace Tessaro
