#pragma once

struct SDL_Window;

namespace engine {

// Brings a window to the front, wherever it is, without waiting for the desktop. False without X11.
bool ShowX11Window(SDL_Window* window);

}    // namespace engine
