#pragma once
#include <vector>

#include "engine/base/math.h"

namespace engine {

enum class Orientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

// What the program is shown on. Whoever opens the window keeps it current; tests and the command line set what they
// like. Main thread only.
struct Screen {
    int width = 1280, height = 720;    // pixels of the picture
    struct Margins {
        int left = 0, bottom = 0, right = 0, top = 0;
    } margins;    // what notches and rounded corners take
    std::vector<Rect> cutOuts;
    float dpi = 0;    // 0 when unknown
    int refreshRate = 60;
    Orientation orientation = Orientation::LandscapeLeft;
    int displays = 1;
    int mainWidth = 0, mainHeight = 0;    // of the main display; 0 when unknown
    bool isFixed = false;                 // then ReadDisplays changes nothing

    Rect SafeArea() const {
        return {static_cast<float>(margins.left), static_cast<float>(margins.bottom),
                static_cast<float>(width - margins.left - margins.right),
                static_cast<float>(height - margins.bottom - margins.top)};
    }

    // Reads the displays from the window system; `display` is the window's.
    void ReadDisplays(int display = 0);
};

inline Screen screen;

}    // namespace engine
