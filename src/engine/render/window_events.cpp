#include <SDL.h>

#include <utility>

#include "engine/device/application.h"
#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "engine/render/surface.h"

namespace engine {
namespace {

Key KeyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::Escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_TAB: return Key::Tab;
        case SDLK_SPACE: return Key::Space;
        default: return Key::Other;
    }
}

// With Ctrl a key is a command. But some systems report AltGr as Ctrl with Alt, and that writes.
bool IsCommand(Uint16 held) { return (held & (KMOD_CTRL | KMOD_GUI)) && !(held & (KMOD_ALT | KMOD_MODE)); }

// By the letter on it. A keyboard for other letters than Latin ones has these commands in the usual places.
Key CommandOf(const SDL_Keysym& pressed) {
    constexpr struct {
        SDL_Keycode letter;
        SDL_Scancode place;
        Key key;
    } commands[]{{SDLK_a, SDL_SCANCODE_A, Key::SelectAll},
                 {SDLK_c, SDL_SCANCODE_C, Key::Copy},
                 {SDLK_x, SDL_SCANCODE_X, Key::Cut},
                 {SDLK_v, SDL_SCANCODE_V, Key::Paste}};
    constexpr SDL_Keycode behindLatin = 0x250;
    for (const auto& command : commands)
        if (pressed.sym < behindLatin ? pressed.sym == command.letter : pressed.scancode == command.place)
            return command.key;
    return KeyOf(pressed.sym);
}

// The mouse moves in the window's points, which may hold several pixels each.
Vec2 ToScreen(Uint32 window, int x, int y) {
    int width = 0, height = 0;
    SDL_GetWindowSize(SDL_GetWindowFromID(window), &width, &height);
    if (width <= 0 || height <= 0) return {};
    return {(x + 0.5f) * screen.width / width, screen.height - (y + 0.5f) * screen.height / height};
}

void HandleWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED: application.SetFocus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            input.Cancel();    // another window may get the release
            application.SetFocus(false);
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN: application.SetPaused(true); break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN: application.SetPaused(false); break;
        case SDL_WINDOWEVENT_LEAVE: input.Leave(); break;
        case SDL_WINDOWEVENT_DISPLAY_CHANGED: screen.ReadDisplays(event.data1); break;
        default: break;
    }
}

void HandleKey(const SDL_KeyboardEvent& event) {
    const bool isCommand = IsCommand(event.keysym.mod);
    const Key key = isCommand ? CommandOf(event.keysym) : KeyOf(event.keysym.sym);
    const bool isForScreens = key == Key::Escape || key == Key::Enter || key == Key::Tab || key == Key::Space;
    if (key == Key::Other || (isForScreens && event.repeat)) return;
    input.PressKey(key, {.shift = (event.keysym.mod & KMOD_SHIFT) != 0, .control = isCommand});
}

}    // namespace

void PumpWindowEvents() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    static bool isSamePress = false;    // SDL tells of the first finger twice: as the mouse, then as a finger
    static Uint16 held = KMOD_NONE;     // at the key event handled last; SDL_GetModState already knows later ones
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
            case SDL_QUIT: application.Quit(); break;
            case SDL_WINDOWEVENT: HandleWindow(event.window); break;
            case SDL_MOUSEMOTION: input.MoveTo(ToScreen(event.motion.windowID, event.motion.x, event.motion.y)); break;
            case SDL_MOUSEBUTTONDOWN:
                isSamePress = event.button.which == SDL_TOUCH_MOUSEID;
                if (event.button.button == SDL_BUTTON_LEFT)
                    input.Press(ToScreen(event.button.windowID, event.button.x, event.button.y),
                                event.button.which == SDL_TOUCH_MOUSEID);
                break;
            // After a release that another window got, SDL reports the next press of the button only as a finger's.
            case SDL_FINGERDOWN:
                if (event.tfinger.touchId == SDL_MOUSE_TOUCHID)
                    input.Press({event.tfinger.x * screen.width + 0.5f, (1 - event.tfinger.y) * screen.height - 0.5f});
                // Several are mostly a gesture of the desktop. It takes them away, which looks as if they were lifted.
                else if (!std::exchange(isSamePress, false)) input.CancelUnlessDragged();
                break;
            case SDL_MOUSEBUTTONUP:
                if (event.button.button != SDL_BUTTON_LEFT) break;
                input.MoveTo(ToScreen(event.button.windowID, event.button.x, event.button.y));
                input.Release();
                if (event.button.which == SDL_TOUCH_MOUSEID) input.Leave();
                break;
            case SDL_MOUSEWHEEL:    // the numbers already follow the direction that the player has set
                input.MoveTo(ToScreen(event.wheel.windowID, event.wheel.mouseX, event.wheel.mouseY));
                input.TurnWheel({event.wheel.preciseX, event.wheel.preciseY});
                break;
            case SDL_KEYDOWN: HandleKey(event.key); [[fallthrough]];
            case SDL_KEYUP: held = event.key.keysym.mod; break;
            case SDL_TEXTINPUT:
                // Keys of other alphabets send text even with Ctrl.
                if (!IsCommand(held)) input.Type(event.text.text);
                break;
            default: break;
        }
    }
    FitScreenToSurface();
}

}    // namespace engine
