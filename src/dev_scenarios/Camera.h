#pragma once
#include <string>

namespace dev_scenarios {

// Takes screenshots of a given size without a window. Between them nothing is drawn, which is much quicker.
class Camera {
public:
    Camera(int width, int height);    // 0 stands for 1920 or 1080. Sets the client's screen size
    void Take(const std::string& file) const;

private:
    const int _width, _height;
};

}    // namespace dev_scenarios
