#pragma once
#include <string>

namespace dev_scenarios {

// Pictures of what a screen of that size shows, without a window. Between them nothing is drawn, which is much quicker.
class Camera {
public:
    Camera(int width, int height);    // 0: that of a usual screen. Everybody is told the size
    void Take(const std::string& file) const;

private:
    const int _width, _height;
};

}    // namespace dev_scenarios
