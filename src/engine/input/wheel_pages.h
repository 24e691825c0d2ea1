#pragma once

namespace engine {

// Turns pages by the mouse's wheel: one a notch, and small parts of notches add up. A sweep over a touchpad comes as
// many notches, but mustn't fly past the pages: it turns them one after another.
class WheelPages {
public:
    int Turn(float notches);    // by how many pages to go on: -1, 0 or 1

private:
    float _part = 0;    // of a notch, so far
    double _latest = -1, _turned = -1;
};

}    // namespace engine
