#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/device/screen.h"
#include "engine/frame.h"
#include "engine/input/collider.h"
#include "engine/input/input.h"
#include "engine/render/surface.h"

using namespace engine;

namespace {

// From the events of the window system to what `input` tells in the frame.
TEST(WindowEvents, BecomeInput) {
    OpenWindow("Test", 640, 360);
    EXPECT_GT(screen.mainWidth, 0);
    PumpWindowEvents();    // the events of its opening
    Uint32 window = 1;
    while (!SDL_GetWindowFromID(window)) ++window;
    const auto push = [&](Uint32 type, const auto& fill) {
        SDL_Event event{};
        event.type = type;
        fill(event);
        SDL_PushEvent(&event);
    };
    const auto button = [&](Uint32 type, Uint8 which, int x, int y, Uint32 mouse = 0) {
        push(type, [&](SDL_Event& event) {
            event.button.windowID = window;
            event.button.which = mouse;
            event.button.button = which;
            event.button.x = x;
            event.button.y = y;
        });
    };
    const auto key = [&](SDL_Keycode code, bool repeats) {
        push(SDL_KEYDOWN, [&](SDL_Event& event) {
            event.key.keysym.sym = code;
            event.key.repeat = repeats;
        });
    };
    const auto frame = [] {
        PumpWindowEvents();
        StepFrame(0.01);
    };

    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 5, 5);
    frame();
    EXPECT_FALSE(input.IsHeld());
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 10, 20);
    key(SDLK_ESCAPE, /*repeats=*/false);
    frame();
    EXPECT_TRUE(input.WentDown());
    EXPECT_EQ(input.Position(), (Vec2{10.5f, 339.5f}));    // from the lower left
    EXPECT_TRUE(input.WasPressed(Key::Escape));
    button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 630, 20);
    key(SDLK_ESCAPE, /*repeats=*/true);
    key(SDLK_BACKSPACE, /*repeats=*/true);
    frame();
    EXPECT_TRUE(input.WentUp());
    EXPECT_EQ(input.Position().x, 630.5f);
    EXPECT_FALSE(input.WasPressed(Key::Escape));
    EXPECT_TRUE(input.WasPressed(Key::Backspace));

    struct Page : Component, WheelHandler, DragHandler {
        bool OnWheel(const WheelEvent& event) override { return turned = event.notches, true; }
        void OnDrag(const PointerEvent&) override {}
        Vec2 turned;
    };
    const Ref<Node> node = Node::Make("Page");
    node->Add<BoxCollider>()->SetSize({100, 100});
    const Page& page = *node->Add<Page>();
    push(SDL_WINDOWEVENT, [&](SDL_Event& event) { event.window.event = SDL_WINDOWEVENT_LEAVE; });
    frame();
    push(SDL_MOUSEWHEEL, [&](SDL_Event& event) {    // without a motion before
        event.wheel.windowID = window;
        event.wheel.preciseX = 0.25f;
        event.wheel.preciseY = -1.5f;
        event.wheel.direction = SDL_MOUSEWHEEL_FLIPPED;    // natural scrolling: the numbers are flipped already
        event.wheel.mouseX = 320;
        event.wheel.mouseY = 180;
    });
    frame();
    EXPECT_EQ(page.turned, (Vec2{0.25f, -1.5f}));

    // A second finger ends a press, but no drag. It may stay on the glass, as a thumb that holds the tablet.
    const auto touch = [&] { push(SDL_FINGERDOWN, [](SDL_Event& event) { event.tfinger.touchId = 7; }); };
    for (const int way : {0, 100}) {
        button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 320, 180, SDL_TOUCH_MOUSEID);
        touch();
        frame();
        EXPECT_TRUE(input.IsHeld());
        push(SDL_MOUSEMOTION, [&](SDL_Event& event) {
            event.motion.windowID = window;
            event.motion.x = 320 + way;
            event.motion.y = 180;
        });
        touch();
        frame();
        EXPECT_EQ(input.IsHeld(), way > 0);
        button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 320 + way, 180, SDL_TOUCH_MOUSEID);
        frame();
    }
    node->DestroyNow();

    // Another window takes the focus and gets the release. SDL reports the next press only as a finger's.
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 10, 20);
    frame();
    EXPECT_TRUE(input.IsHeld());
    push(SDL_WINDOWEVENT, [&](SDL_Event& event) { event.window.event = SDL_WINDOWEVENT_FOCUS_LOST; });
    frame();
    EXPECT_FALSE(input.IsHeld());
    push(SDL_WINDOWEVENT, [&](SDL_Event& event) { event.window.event = SDL_WINDOWEVENT_FOCUS_GAINED; });
    push(SDL_FINGERDOWN, [&](SDL_Event& event) {
        event.tfinger.touchId = SDL_MOUSE_TOUCHID;
        event.tfinger.x = 0.25f;
        event.tfinger.y = 0.75f;
    });
    frame();
    EXPECT_TRUE(input.IsHeld());
    EXPECT_EQ(input.Position(), (Vec2{160.5f, 89.5f}));
    button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 160, 270);
    frame();

    EXPECT_FALSE(input.IsFinger());
    button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 0, 0, SDL_TOUCH_MOUSEID);
    button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 0, 0);
    frame();
    EXPECT_TRUE(input.IsFinger());

    // A key, the text that comes with it, and what `input` tells.
    const struct {
        SDL_Keysym pressed;
        const char *text, *heard;
    } strokes[]{
        {{SDL_SCANCODE_G, U'ğ', KMOD_NONE, 0}, "ğ", "ğ"},
        {{SDL_SCANCODE_LEFT, SDLK_LEFT, KMOD_LCTRL | KMOD_RSHIFT, 0}, "", "<Left with Shift with Ctrl>"},
        {{SDL_SCANCODE_UP, SDLK_UP, KMOD_NUM, 0}, "", "<Up>"},
        {{SDL_SCANCODE_V, SDLK_v, KMOD_LCTRL, 0}, "", "<Paste with Ctrl>"},
        {{SDL_SCANCODE_V, U'м', KMOD_LCTRL, 0}, "м", "<Paste with Ctrl>"},    // Russian
        {{SDL_SCANCODE_V, U'м', KMOD_NONE, 0}, "м", "м"},
        {{SDL_SCANCODE_A, U'α', KMOD_RCTRL, 0}, "α", "<SelectAll with Ctrl>"},    // Greek
        {{SDL_SCANCODE_V, SDLK_c, KMOD_LCTRL, 0}, "", "<Copy with Ctrl>"},        // Turkish F layout
        {{SDL_SCANCODE_X, U'ö', KMOD_LCTRL, 0}, "ö", ""},
        {{SDL_SCANCODE_Q, SDLK_q, KMOD_LCTRL | KMOD_RALT, 0}, "@", "@"},    // AltGr
        {{SDL_SCANCODE_V, SDLK_v, KMOD_LCTRL | KMOD_RALT, 0}, "“", "“"},
    };
    std::string heard;
    const Subscription onTyped = input.Typed.Subscribe([&](std::string_view text) { heard += text; });
    const Subscription onKey = input.KeyDown.Subscribe([&](Key key, Modifiers held) {
        heard += "<" + EnumName(key) + (held.shift ? " with Shift" : "") + (held.control ? " with Ctrl" : "") + ">";
    });
    for (const auto& [pressed, text, expected] : strokes) {
        heard.clear();
        push(SDL_KEYDOWN, [&](SDL_Event& event) { event.key.keysym = pressed; });
        if (*text)
            push(SDL_TEXTINPUT, [&](SDL_Event& event) { SDL_strlcpy(event.text.text, text, sizeof event.text.text); });
        push(SDL_KEYUP, [&](SDL_Event& event) { event.key.keysym = {pressed.scancode, pressed.sym, KMOD_NONE, 0}; });
        frame();
        EXPECT_EQ(heard, expected) << pressed.scancode << " " << text;
    }
    CloseSurface();
    input.Reset();
    screen = {};
}

}    // namespace
