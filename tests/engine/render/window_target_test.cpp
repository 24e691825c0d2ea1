/*
 * Checks what reaches a real window, with frames copied by the processor and with frames drawn
 * through OpenGL, and also the window's shared memory and its first place on the screen. Two
 * fixtures open a window and share CloseWindow, which clears the global state between tests. A
 * frame takes StepFrame and then Present; the tests compare what is shown with ReadFrame, or ask
 * WillPresentWait whether there is anything to present. CardWindow changes SDL's hints and the
 * environment for its test and takes that back afterwards.
 */
#include <SDL.h>
#include <SDL_opengl.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <link.h>
#include <sys/shm.h>

#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/frame.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/surface.h"
#include "engine/render/target.h"
#include "engine/scene/scenes.h"
#include "tests/support/scene_fixture.h"

namespace engine {
namespace {

// The scenes, the screen and the device are globals that outlive a test, so they are emptied here
// for the next one. The scenes go first, while the surface they were drawn on still exists.
void CloseWindow() {
    scenes.Clear();
    CloseSurface();
    screen = {};
    device.Graphics.Reset();
}

class PlainWindow : public testing::Test {
protected:
    PlainWindow() {
        OpenWindow("Test", 640, 360);
        // OpenWindow isn't asked for a pointer, so the window is looked up by its id. SDL counts
        // ids upwards from 1 and goes on counting for later windows, so the id isn't 1 in each
        // test.
        for (Uint32 id = 1; !_window; ++id) _window = SDL_GetWindowFromID(id);
        PumpWindowEvents();    // the events of its opening
    }
    ~PlainWindow() override { CloseWindow(); }

    // Pixels of the window that are not those of the frame.
    int WrongOnes() {
        // Fetched anew each time, because SDL's surface for a window becomes invalid when the
        // window is resized.
        const SDL_Surface* shown = SDL_GetWindowSurface(_window);
        const auto frame = ReadFrame();
        EXPECT_EQ(shown->w, frame->Width());
        int wrong = 0;
        for (int y = 0; y < shown->h; ++y)
            for (int x = 0; x < shown->w; ++x) {
                Uint8 red, green, blue;
                // The pitch is in bytes and may be more than the width of a row, so the row is
                // found in bytes before the pixels are read as 32 bits.
                SDL_GetRGB(
                    reinterpret_cast<const Uint32*>(static_cast<const char*>(shown->pixels) + y * shown->pitch)[x],
                    shown->format, &red, &green, &blue);
                // The window counts rows from the top and the frame from the bottom. The window's
                // alpha is taken as 255.
                wrong += Color::FromBytes(red, green, blue, 255) != frame->Pixel(x, shown->h - 1 - y);
            }
        return wrong;
    }
    // Events come first, so that a new size or an exposed window already counts for the frame that
    // follows.
    void ShowFrame() {
        PumpWindowEvents();
        StepFrame(0.01);
        Present();
    }
    // Paints over the window's memory behind the engine's back. Any part that isn't sent again
    // stays grey and is counted by WrongOnes.
    void Spoil() { SDL_FillRect(SDL_GetWindowSurface(_window), nullptr, 0x808080); }
    // Puts the event into SDL's queue, where it waits for the next ShowFrame.
    void Tell(SDL_WindowEventID what) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.windowID = SDL_GetWindowID(_window);
        event.window.event = static_cast<Uint8>(what);
        SDL_PushEvent(&event);
    }

    SDL_Window* _window = nullptr;
};

TEST_F(PlainWindow, GetsWhatHasChangedAndAllOfItWhenItWasSpoiled) {
    Node& node = *Node::Make("Dot");
    node.Add<SpriteRenderer>()->SetSprite(Sprite::Whole(Texture::Blank(20, 20, {1, 0, 0, 1})));
    ShowFrame();
    EXPECT_EQ(WrongOnes(), 0);
    node.SetPosition({1, 0.5f});
    ShowFrame();
    EXPECT_EQ(WrongOnes(), 0);

    Spoil();
    ShowFrame();
    // 640 * 360 = 230400 pixels. All of them being wrong also shows that the frame itself has no
    // pixel of this grey.
    const int all = 640 * 360;
    EXPECT_EQ(WrongOnes(), all);    // nothing has changed, so nothing is sent
    // Moving the dot sends the parts that changed. Some pixels are right again, but more than
    // 207360 must still be grey, or too much was sent.
    node.SetPosition({0, 0});
    ShowFrame();
    EXPECT_LT(WrongOnes(), all);
    EXPECT_GT(WrongOnes(), all * 9 / 10);
    // An exposed window may have lost any part of its picture, so the whole frame has to be sent
    // although nothing in it has changed.
    Tell(SDL_WINDOWEVENT_EXPOSED);
    ShowFrame();
    EXPECT_EQ(WrongOnes(), 0);

    SDL_SetWindowSize(_window, 700, 400);
    ShowFrame();
    EXPECT_EQ(WrongOnes(), 0);
}

TEST(WindowMemory, IsSharedWithNoOtherUser) {
    // The search begins with the program itself, so a shmget defined there is found before that of
    // the C library. The test asks for rights for everybody, 0777, and expects those of the group
    // and of others to be taken away.
    const auto create = reinterpret_cast<decltype(&::shmget)>(::dlsym(RTLD_DEFAULT, "shmget"));    // as SDL finds it
    const int memory = create(IPC_PRIVATE, 1, IPC_CREAT | 0777);
    shmid_ds about{};
    // The rights are read before the segment is removed. It has to be removed, for such memory
    // outlives the process.
    EXPECT_EQ(::shmctl(memory, IPC_STAT, &about), 0);
    ::shmctl(memory, IPC_RMID, nullptr);
    EXPECT_EQ(about.shm_perm.mode & 0777, 0700);
}

TEST(WindowPlace, SuitsTheScreenWithTheTitleBarInReach) {
    // The expected sizes are 16:9. On roomy screens the height is two thirds of the screen's: 960
    // of 1440, and 960 * 16 / 9 gives 1706. On small ones, 48 are left free: 570 - 48 = 522, or
    // for the upright screen 1080 - 48 = 1032 in width.
    const struct {
        Rect screen, usable;
        Vec2 size;
    } cases[] = {
        {{0, 0, 1024, 600}, {0, 0, 1024, 570}, {928, 522}},        // a panel below
        {{0, 0, 1366, 768}, {0, 30, 1366, 738}, {1226, 690}},      // above
        {{0, 0, 1920, 1080}, {60, 0, 1860, 1080}, {1280, 720}},    // at the left
        {{0, 0, 1080, 1920}, {0, 0, 1080, 1920}, {1032, 581}},     // an upright screen
        {{0, 0, 3440, 1440}, {0, 0, 3440, 1440}, {1706, 960}},     // a wide one
        {{0, 0, 3840, 2160}, {0, 0, 3840, 2160}, {2560, 1440}},    // a large one
        {{1920, 56, 1280, 1024}, {}, {1232, 693}},                 // no usable area named, right of another screen
    };
    for (const auto& [screen, usable, size] : cases) {
        const Rect place = PlaceForWindow(screen, usable);
        EXPECT_EQ(place.Size(), size);
        const Rect framed{place.x, place.y, place.width + 10, place.height + 42};    // with a title bar and borders
        // A rectangle that is equal to its own intersection with the area lies wholly inside it.
        // An empty usable area means that the screen's own is used.
        EXPECT_EQ(framed.Intersect(usable == Rect{} ? screen : usable), framed);
    }
}

// OpenGL by the processor, in a window that nobody sees. The other tests have another display.
class CardWindow : public testing::Test {
protected:
    // SDL chooses its video driver when it starts, so it is shut down before the hint is set. The
    // override priority makes the hint win over an environment variable. Mesa's variables have to
    // be set before OpenWindow loads the driver.
    CardWindow() {
        SDL_Quit();
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
        ::setenv("LIBGL_ALWAYS_SOFTWARE", "true", true);
        ::setenv("MESA_SHADER_CACHE_DISABLE", "true", true);    // the driver leaks while it fills the cache
        OpenWindow("Test", 640, 360);
    }
    // After SDL_Quit the next window starts SDL again, and with hints and variables reset it gets
    // the ordinary display.
    ~CardWindow() override {
        CloseWindow();
        SDL_Quit();
        for (const char* hint : {SDL_HINT_VIDEODRIVER, SDL_HINT_RENDER_DRIVER}) SDL_ResetHint(hint);
        for (const char* name : {"LIBGL_ALWAYS_SOFTWARE", "MESA_SHADER_CACHE_DISABLE"}) ::unsetenv(name);
    }
    // Once the driver is unloaded, what it holds counts as leaked.
    static void KeepLibraries() {
        // The names are collected first and opened after the walk through the libraries has ended.
        // RTLD_NOLOAD loads nothing new, and RTLD_NODELETE keeps in memory what is already there.
        // The driver must therefore be loaded before this is called.
        std::vector<std::string> names;
        const auto add = [](dl_phdr_info* library, std::size_t, void* all) {
            static_cast<decltype(names)*>(all)->push_back(library->dlpi_name);
            return 0;
        };
        ::dl_iterate_phdr(add, &names);
        for (const std::string& name : names) ::dlopen(name.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
    }
};

TEST_F(CardWindow, ShowsADotThenRestsAndTriesAgainWhatTheCardHadNoMemoryFor) {
    ASSERT_EQ(device.Graphics().api, GraphicsApi::OpenGl);
    KeepLibraries();

    const Color red{1, 0, 0, 1}, green{0, 1, 0, 1};
    const auto addDot = [](int size, const Color& color) {
        Node& dot = *Node::Make("Dot");
        dot.Add<SpriteRenderer>()->SetSprite(Sprite::Whole(Texture::Blank(size, size, color)));
        return Ref<Node>(&dot);
    };
    // Gives "none" when there is nothing to present, else the colour in the middle of the 640 x
    // 360 window. The frame is read before it is presented.
    const auto nextFrame = [&] {
        StepFrame(0.01);
        if (!WillPresentWait()) return "none";
        const Color middle = ReadFrame()->Pixel(320, 180);
        Present();
        return middle == red ? "red" : middle == green ? "green" : "wrong";
    };
    addDot(40, green);
    for (int i = 0; i < 3; ++i) EXPECT_STREQ(nextFrame(), "green");    // a new window may lose the first ones
    EXPECT_STREQ(nextFrame(), "none");

    // The next picture is copied out of a buffer that there is no memory for.
    const auto bind = reinterpret_cast<PFNGLBINDBUFFERPROC>(SDL_GL_GetProcAddress("glBindBuffer"));
    const auto allocate = reinterpret_cast<PFNGLBUFFERDATAPROC>(SDL_GL_GetProcAddress("glBufferData"));
    bind(GL_PIXEL_UNPACK_BUFFER, 1);
    // Asks for 2^40 bytes, a tebibyte, which fails and leaves the buffer without contents. While
    // it stays bound, OpenGL takes the pixels for textures from it and not from the program's
    // memory, so the red picture can't be copied.
    allocate(GL_PIXEL_UNPACK_BUFFER, GLsizeiptr{1} << 40, nullptr, GL_STREAM_DRAW);
    const auto dot = addDot(20, red);
    EXPECT_STREQ(nextFrame(), "green");
    bind(GL_PIXEL_UNPACK_BUFFER, 0);
    // The buffer is out of the way again, but nothing in the scene has changed, so no frame is
    // due.
    EXPECT_STREQ(nextFrame(), "none");
    // The small move causes a new frame and leaves the dot over the middle. Red there shows that
    // the picture was copied at the second try.
    dot->SetPosition({0.05f, 0});
    EXPECT_STREQ(nextFrame(), "red");
    EXPECT_STREQ(nextFrame(), "none");
}

}    // namespace
}    // namespace engine
