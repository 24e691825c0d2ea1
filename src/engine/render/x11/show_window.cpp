#include "engine/render/x11/show_window.h"

#include <SDL_syswm.h>    // its macros, such as None, are why this file has a folder of its own: no other compiles with it

#include <optional>

namespace engine {
namespace {

void Ask(Display* display, const char* what, Window about, long value) {
    XEvent request{};
    request.xclient.type = ClientMessage;
    request.xclient.window = about;
    request.xclient.message_type = XInternAtom(display, what, False);
    request.xclient.format = 32;
    request.xclient.data.l[0] = value;
    XSendEvent(display, DefaultRootWindow(display), False, SubstructureNotifyMask | SubstructureRedirectMask, &request);
}

std::optional<long> WorkspaceOf(Display* display, Window window) {
    Atom type;
    int format;
    unsigned long count = 0, rest;
    unsigned char* value = nullptr;
    XGetWindowProperty(display, window, XInternAtom(display, "_NET_WM_DESKTOP", False), 0, 1, False, XA_CARDINAL, &type,
                       &format, &count, &rest, &value);
    std::optional<long> workspace;
    if (count && format == 32) workspace = *reinterpret_cast<const long*>(value);
    if (value) XFree(value);
    return workspace;
}

}    // namespace

// As taskbars do it: the window's workspace first, then the window.
bool ShowX11Window(SDL_Window* window) {
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return false;
    Display* const display = system.info.x11.display;
    const Window own = system.info.x11.window;
    // An error, as when the window is just gone, would end the program.
    const auto handler = XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
    if (const auto workspace = WorkspaceOf(display, own))
        Ask(display, "_NET_CURRENT_DESKTOP", DefaultRootWindow(display), *workspace);
    constexpr long byUser = 2;
    Ask(display, "_NET_ACTIVE_WINDOW", own, byUser);
    XMapRaised(display, own);    // for old desktops, which don't know these requests
    XSync(display, False);
    XSetErrorHandler(handler);
    return true;
}

}    // namespace engine
