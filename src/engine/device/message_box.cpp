#include "engine/device/message_box.h"

#include <SDL.h>

namespace engine {

void ShowMessageBox(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

}    // namespace engine
