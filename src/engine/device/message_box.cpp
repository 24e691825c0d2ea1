#include "engine/device/message_box.h"

#include <SDL.h>
#include <pthread.h>
#include <sys/prctl.h>

#include <csignal>
#include <cstdlib>
#include <string_view>

namespace engine {

void ShowMessageBox(const std::string& title, const std::string& text) {
    const char* driver = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    const std::string_view wanted = driver ? driver : "";
    if (wanted == "dummy" || wanted == "offscreen") return;    // SDL would look for a display all the same
    ::setenv("LC_ALL", "C.UTF-8", true);                       // or its box leaves out what isn't English
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);    // SDL made events of them, for windows
    // Ends the box, a child process, with this one.
    ::pthread_atfork(nullptr, nullptr, [] { ::prctl(PR_SET_PDEATHSIG, SIGKILL); });
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

}    // namespace engine
