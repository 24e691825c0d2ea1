#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/register.h"
#include "tests/engine/ui/ui_fixture.h"

namespace tests {

class ShellUiTest : public UiTest {
protected:
    ShellUiTest() { Tessaro::RegisterShell(engine::components); }

    static engine::Node& Open(const std::string& view, bool inWorld = false) {
        engine::Node& screen = *engine::Node::Make("Screen");
        if (!inWorld) screen.Add<engine::Canvas>();
        engine::Node& opened = *engine::LoadView(view, &screen);
        engine::StepFrame(0);
        return opened;
    }
    engine::Node& OpenText(const std::string& text, bool inWorld = false) {    // the text of a view file
        WriteView("Text", text);
        return Open("Text", inWorld);
    }
    static std::string Shown(const engine::Node& node) {
        const engine::SpritePtr& sprite = node.Get<engine::Image>()->GetSprite();
        return sprite ? sprite->Name() : "no picture";
    }
    static std::string Written(const engine::Node& root, const char* path) {
        return root.Find(path)->Get<engine::Text>()->GetText();
    }
};

}    // namespace tests
