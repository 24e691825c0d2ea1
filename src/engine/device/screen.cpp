/*
 * Copies what SDL tells of the displays into Screen. Sizes and refresh rate keep their earlier
 * values when SDL fails, while the dpi goes back to 0.
 */
#include "engine/device/screen.h"

#include <SDL.h>

namespace engine {

void Screen::ReadDisplays(int display) {
    if (isFixed) return;
    // SDL gives a negative number on failure; one display is the least reported.
    displays = std::max(1, SDL_GetNumVideoDisplays());
    SDL_DisplayMode mode;
    if (SDL_GetDesktopDisplayMode(0, &mode) == 0) mainWidth = mode.w, mainHeight = mode.h;
    // SDL uses a rate of 0 for unknown.
    if (SDL_GetDesktopDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0) refreshRate = mode.refresh_rate;
    if (SDL_GetDisplayDPI(display, &dpi, nullptr, nullptr) != 0) dpi = 0;
    switch (SDL_GetDisplayOrientation(display)) {
        case SDL_ORIENTATION_PORTRAIT: orientation = Orientation::Portrait; break;
        case SDL_ORIENTATION_PORTRAIT_FLIPPED: orientation = Orientation::PortraitUpsideDown; break;
        case SDL_ORIENTATION_LANDSCAPE_FLIPPED: orientation = Orientation::LandscapeRight; break;
        default: orientation = Orientation::LandscapeLeft;
    }
}

}    // namespace engine
