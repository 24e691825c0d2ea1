/*
 * Gives the tests of interface elements short ways to reach a rectangle by its path and to compare
 * where it was placed.
 */
#pragma once
#include <cmath>

#include "engine/ui/rectangle.h"
#include "tests/support/scene_fixture.h"

namespace tests {

class UiTest : public SceneTest {
protected:
    // The path must lead to a node that has a Rectangle, since the result is dereferenced
    // unchecked.
    static engine::Rectangle& RectangleOf(const engine::Node& root, const char* path) {
        return *root.Find(path)->Get<engine::Rectangle>();
    }

    // A rectangle relative to its parent, rounded to hundredths.
    static engine::Rect Placed(const engine::Node& root, const char* path) {
        const engine::Rectangle& rectangle = RectangleOf(root, path);
        // Rounding lets tests compare whole rectangles with ==, as 79.999 becomes 80.
        const auto round = [](float number) { return std::round(number * 100) / 100; };
        return {round(rectangle.Corner().x), round(rectangle.Corner().y), round(rectangle.Width()),
                round(rectangle.Height())};
    }
};

}    // namespace tests
