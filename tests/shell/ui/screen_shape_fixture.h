#pragma once
#include "shell/register.h"
#include "shell/ui/ScreenHandler.h"
#include "tests/engine/ui/ui_fixture.h"

namespace tests {

// A scene on a screen of any shape, with the client's own screen handler.
class ScreenShapeTest : public UiTest {
protected:
    ScreenShapeTest() {
        Tessaro::RegisterShell(engine::components);
        engine::screen = {};
        Load(R"(<node name="Handler"><ScreenHandler referenceResolution="1280 720"/></node>)");
    }

    static void ExpectNear(engine::Vec2 value, engine::Vec2 expected, float difference) {
        EXPECT_LT(engine::Length(value - expected), difference)
            << testing::PrintToString(value) << " is not " << testing::PrintToString(expected);
    }
};

}    // namespace tests
