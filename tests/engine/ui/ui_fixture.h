#pragma once
#include <gtest/gtest.h>

#include <cmath>
#include <fstream>
#include <ostream>
#include <string>

#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/input/register.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/register.h"
#include "tests/support/temporary_directory.h"

namespace engine {

inline void PrintTo(Vec2 v, std::ostream* out) { *out << v.x << " " << v.y; }
inline void PrintTo(const Rect& r, std::ostream* out) {
    *out << r.x << " " << r.y << " " << r.width << " " << r.height;
}

}    // namespace engine

namespace tests {

// A scene of its own, filled from view files that the test writes.
class UiTest : public testing::Test {
protected:
    UiTest() {
        engine::clock.TakeInHand();
        engine::camera.FitScreen({1920, 1080});
        engine::SetViewFolders({_folder.Path()});
        engine::RegisterInput(engine::components);
        engine::RegisterUi(engine::components);
    }
    ~UiTest() override {
        engine::scenes.Clear();
        engine::input.Reset();
        engine::SetViewFolders({"assets/views"});
        engine::clock.Release();
    }

    engine::Node& Load(const std::string& text, engine::Node* parent = nullptr) {
        std::ofstream(_folder / "View.xml") << text;
        return *engine::LoadView("View", parent);
    }
    static engine::Rectangle& RectangleOf(const engine::Node& root, const char* path) {
        return *root.Find(path)->Get<engine::Rectangle>();
    }

    // In the frame of the node above, to a hundredth.
    static engine::Rect Placed(const engine::Node& root, const char* path) {
        const engine::Rectangle& rectangle = RectangleOf(root, path);
        const auto round = [](float number) { return std::round(number * 100) / 100; };
        return {round(rectangle.Corner().x), round(rectangle.Corner().y), round(rectangle.Width()),
                round(rectangle.Height())};
    }

private:
    TemporaryDirectory _folder;
};

}    // namespace tests
