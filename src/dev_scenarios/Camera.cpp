/*
 * Draws and saves one frame per Take, on a surface that is open only meanwhile. The constructor
 * opens one briefly so the size is known beforehand.
 */
#include "dev_scenarios/Camera.h"

#include "engine/frame.h"
#include "engine/render/surface.h"

namespace dev_scenarios {

Camera::Camera(int width, int height) : _width(width ? width : 1920), _height(height ? height : 1080) {
    engine::OpenPicture(_width, _height);
    engine::CloseSurface();
}

void Camera::Take(const std::string& file) const {
    engine::OpenPicture(_width, _height);
    engine::StepFrame(0);
    engine::SavePng(file);
    engine::CloseSurface();
}

}    // namespace dev_scenarios
