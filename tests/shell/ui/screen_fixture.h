#pragma once
#include "engine/device/screen.h"
#include "engine/render/register.h"
#include "shell/register.h"
#include "shell/ui/ScreenHandler.h"
#include "tests/engine/ui/ui_fixture.h"

namespace tests {

// A scene on a screen of any shape, with the client's own screen handler.
class ScreenTest : public UiTest {
protected:
    ScreenTest() {
        engine::RegisterRender(engine::components);
        Tessaro::RegisterShell(engine::components);
        engine::screen = {};
        Load(R"(<node name="Handler"><ScreenHandler referenceResolution="1280 720"/></node>)");
    }
    ~ScreenTest() override { engine::screen = {}; }

    static void ExpectNear(engine::Vec2 value, engine::Vec2 expected, float difference) {
        EXPECT_LT(engine::Length(value - expected), difference)
            << testing::PrintToString(value) << " is not " << testing::PrintToString(expected);
    }

    static void Show(int width, int height, engine::Screen::Margins margins = {}) {
        engine::screen.width = width;
        engine::screen.height = height;
        engine::screen.margins = margins;
        engine::camera.FitScreen({static_cast<float>(width), static_cast<float>(height)});
        for (int i = 0; i < 2; ++i) engine::StepFrame(0);
    }
};

}    // namespace tests
