#include <SDL.h>
#include <SDL_image.h>
#ifdef __linux__
#include <sys/shm.h>
#include <sys/syscall.h>
#include <unistd.h>
#endif

#include <algorithm>
#include <atomic>
#include <cmath>
#include <filesystem>
#include <stdexcept>

#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/render/memory_target.h"
#include "engine/render/x11/show_window.h"

#ifdef __linux__
// These two replace the system's functions where SDL calls them.

// Without a card the window's pixels are in shared memory, which SDL lets every user of the computer read.
extern "C" int shmget(key_t key, std::size_t size, int flags) noexcept {
    constexpr int rightsOfOthers = 077;
    return static_cast<int>(::syscall(SYS_shmget, key, size, flags & ~rightsOfOthers));
}

// Where the desktop has no service for it, SDL turns the screen saver off by this, and never on again. It isn't needed:
// as long as the screen is to stay awake, SDL also resets the screen saver every half minute.
extern "C" void XScreenSaverSuspend(struct _XDisplay*, int) {}
#endif

namespace engine {
namespace {

struct FreeWindow {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};
using WindowPtr = std::unique_ptr<SDL_Window, FreeWindow>;

void ShowInFront(SDL_Window* window) {
    // There SDL_RestoreWindow waits until the window is seen: forever, if it is on another workspace.
    if (ShowX11Window(window)) return;
    if (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(window);
    SDL_RaiseWindow(window);
}

// Notes what may have spoiled the picture that a window shows: it was covered, resized or brought back, or the card was
// reset. Any event of the window counts, for they are few.
class SpoiledPicture {
public:
    SpoiledPicture() { SDL_AddEventWatch(&Watch, this); }
    ~SpoiledPicture() { SDL_DelEventWatch(&Watch, this); }
    SpoiledPicture(const SpoiledPicture&) = delete;

    void Note() { _isSpoiled = true; }
    bool Take() { return _isSpoiled.exchange(false); }    // since it was last asked
    int CardResets() const { return _cardResets; }

private:
    // On whichever thread the event arises.
    static int SDLCALL Watch(void* self, SDL_Event* event) {
        auto& picture = *static_cast<SpoiledPicture*>(self);
        if (event->type == SDL_RENDER_DEVICE_RESET) ++picture._cardResets;
        if (event->type == SDL_WINDOWEVENT || event->type == SDL_RENDER_DEVICE_RESET ||
            event->type == SDL_RENDER_TARGETS_RESET)
            picture.Note();
        return 0;
    }

    std::atomic<bool> _isSpoiled = true;    // nothing is shown yet
    std::atomic<int> _cardResets = 0;
};

// A raster in the card's memory.
struct CardCopy : Raster::Copy {
    std::weak_ptr<SDL_Renderer> renderer;    // which frees its textures when it goes
    int cardResets = 0;                      // before this copy was made; the next one destroys it
    SDL_Texture* texture = nullptr;
    std::uint32_t version = 0;
    ~CardCopy() override {
        if (!renderer.expired()) SDL_DestroyTexture(texture);
    }
};

class CardTarget : public Target {
public:
    CardTarget(WindowPtr window, std::shared_ptr<SDL_Renderer> renderer, SDL_BlendMode blend)
        : _window(std::move(window)), _renderer(std::move(renderer)), _blend(blend) {
        SDL_SetRenderDrawBlendMode(_renderer.get(), _blend);
    }
    Vec2 Size() const override {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(_renderer.get(), &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }
    void Clear() override { _frame.Clear(); }
    void Triangles(const Raster* raster, std::span<const Vertex> vertices, const Box& clip) override {
        _frame.Add(raster, vertices, clip);
    }
    void Finish() override {
        if (_picture.Take()) _framesDue = framesAfterEvent;
        _hasNews = _framesDue > 0 || !(_frame == _shown);
        _isDrawn = false;
        if (_hasNews) Draw();
    }
    bool HasNews() const override { return _hasNews; }
    std::unique_ptr<Raster> Read() override {
        if (!_isDrawn) Draw();
        const Vec2 size = Size();
        auto raster = std::make_unique<Raster>(static_cast<int>(size.x), static_cast<int>(size.y));
        if (SDL_RenderReadPixels(_renderer.get(), nullptr, SDL_PIXELFORMAT_RGBA32, raster->pixels.data(),
                                 raster->width * 4) != 0)
            throw std::runtime_error(std::string("the frame can't be read: ") + SDL_GetError());
        for (std::uint32_t& pixel : raster->pixels) pixel |= 0xFF000000;
        return raster;
    }
    void Present() override {
        if (!_hasNews) return;
        SDL_RenderPresent(_renderer.get());
        _shown = _frame;
        _framesDue = std::max(0, _framesDue - 1);
        _hasNews = _isDrawn = false;
    }
    void ComeToFront() override { ShowInFront(_window.get()); }
    bool SetVerticalSync(bool on) override { return SDL_RenderSetVSync(_renderer.get(), on) == 0 && on; }

private:
    // A resized window may still show the first one or two in its old size.
    static constexpr int framesAfterEvent = 3;

    void Draw() {
        _isDrawn = true;
        SDL_RenderSetClipRect(_renderer.get(), nullptr);
        SDL_SetRenderDrawColor(_renderer.get(), 0, 0, 0, 255);
        SDL_RenderClear(_renderer.get());
        for (const KeptFrame::Part& part : _frame.Parts()) Draw(part.raster.get(), _frame.VerticesOf(part), part.clip);
    }
    void Draw(const Raster* raster, std::span<const Vertex> vertices, const Box& clip) {
        const SDL_Rect part{clip.left, clip.top, clip.right - clip.left, clip.bottom - clip.top};
        SDL_RenderSetClipRect(_renderer.get(), &part);
        const SDL_FPoint texel = raster ? SDL_FPoint{1.f / raster->width, 1.f / raster->height} : SDL_FPoint{0, 0};
        // SDL draws nothing at all when rounding puts one corner a hair outside of the texture.
        const auto inside = [](float share) { return std::clamp(share, 0.f, 1.f); };
        _vertices.clear();
        for (const Vertex& v : vertices)
            _vertices.push_back({{v.place.x, v.place.y},
                                 {Uint8(v.color), Uint8(v.color >> 8), Uint8(v.color >> 16), Uint8(v.color >> 24)},
                                 {inside(v.texel.x * texel.x), inside(v.texel.y * texel.y)}});
        SDL_Texture* texture = raster ? TextureOf(*raster) : nullptr;
        if (raster && !texture) return;    // or it would be a block of colour
        SDL_RenderGeometry(_renderer.get(), texture, _vertices.data(), static_cast<int>(_vertices.size()), nullptr, 0);
    }
    // Null when there is no memory for it. The next frame that is drawn tries again.
    SDL_Texture* TextureOf(const Raster& raster) {
        auto copy = std::dynamic_pointer_cast<CardCopy>(raster.copy);
        if (!copy || copy->renderer.lock() != _renderer || copy->cardResets != _picture.CardResets()) {
            copy = std::make_shared<CardCopy>();
            copy->renderer = _renderer;
            copy->cardResets = _picture.CardResets();
            copy->version = raster.version - 1;
            copy->texture = SDL_CreateTexture(_renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                              raster.width, raster.height);
            SDL_SetTextureBlendMode(copy->texture, _blend);
            SDL_SetTextureScaleMode(copy->texture, SDL_ScaleModeLinear);
            raster.copy = copy;
        }
        if (copy->version != raster.version) {
            if (SDL_UpdateTexture(copy->texture, nullptr, raster.pixels.data(), raster.width * 4) != 0 ||
                RanOutOfMemory()) {
                raster.copy.reset();
                return nullptr;
            }
            copy->version = raster.version;
        }
        return copy->texture;
    }
    // SDL reports success without asking OpenGL.
    bool RanOutOfMemory() const {
        constexpr unsigned outOfMemory = 0x0505;
        return _getError && _getError() == outOfMemory;
    }

    WindowPtr _window;    // outlives the renderer
    std::shared_ptr<SDL_Renderer> _renderer;
    SDL_BlendMode _blend;
    unsigned (*_getError)() = reinterpret_cast<unsigned (*)()>(SDL_GL_GetProcAddress("glGetError"));
    SpoiledPicture _picture;
    KeptFrame _frame, _shown;
    bool _hasNews = false, _isDrawn = false;    // whether _frame differs from _shown, and is drawn
    int _framesDue = 0;                         // to be shown, changed or not
    std::vector<SDL_Vertex> _vertices;
};

// For machines without a usable card.
class PlainWindowTarget : public LiveMemoryTarget {
public:
    explicit PlainWindowTarget(WindowPtr window) : LiveMemoryTarget(1, 1), _window(std::move(window)) {}
    // On a scaled desktop the surface can have more pixels than the window has points.
    Vec2 Size() const override {
        const SDL_Surface* shown = SDL_GetWindowSurface(_window.get());
        return shown ? Vec2{static_cast<float>(shown->w), static_cast<float>(shown->h)} : MemoryTarget::Size();
    }
    void Clear() override {
        const Vec2 size = Size();
        if (size != MemoryTarget::Size()) Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        MemoryTarget::Clear();
    }
    void Present() override {
        KeptFrame::Boxes changes = TakeChanges();
        const Vec2 size = MemoryTarget::Size();
        if (_picture.Take()) changes = {{0, 0, static_cast<int>(size.x), static_cast<int>(size.y)}};
        if (!changes.empty() && !Send(Drawn(), changes)) _picture.Note();
    }
    void ComeToFront() override { ShowInFront(_window.get()); }

private:
    bool Send(Raster& frame, const KeptFrame::Boxes& changes) {
        SDL_Surface* shown = SDL_GetWindowSurface(_window.get());
        const SurfacePtr drawn(SDL_CreateRGBSurfaceWithFormatFrom(frame.pixels.data(), frame.width, frame.height, 32,
                                                                  frame.width * 4, SDL_PIXELFORMAT_RGBA32));
        if (!shown || !drawn) return false;
        SDL_SetSurfaceBlendMode(drawn.get(), SDL_BLENDMODE_NONE);
        std::vector<SDL_Rect> parts;
        for (const Box& box : changes) {
            const SDL_Rect part{box.left, box.top, box.right - box.left, box.bottom - box.top};
            SDL_Rect place = parts.emplace_back(part);
            SDL_BlitSurface(drawn.get(), &part, shown, &place);
        }
        return SDL_UpdateWindowSurfaceRects(_window.get(), parts.data(), static_cast<int>(parts.size())) == 0;
    }

    WindowPtr _window;
    SpoiledPicture _picture;
};

GraphicsInfo DescribeCard(SDL_Renderer* renderer) {
    GraphicsInfo info;
    SDL_RendererInfo about;
    if (SDL_GetRendererInfo(renderer, &about) == 0) info.name = about.name;
    if (!info.name.starts_with("opengl")) return info;
    info.api = GraphicsApi::OpenGl;
    using GetString = const unsigned char* (*)(unsigned);
    const auto read = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    if (!read) return info;
    constexpr unsigned vendor = 0x1F00, name = 0x1F01, version = 0x1F02;    // as OpenGL numbers them
    const auto text = [&](unsigned what) {
        const auto* found = reinterpret_cast<const char*>(read(what));
        return std::string(found ? found : "");
    };
    info.vendor = text(vendor);
    info.name = text(name);
    info.version = "OpenGL " + text(version);
    return info;
}

// Without a card OpenGL would load a software driver, which stays in memory.
bool MayHaveCard() {
#ifdef __linux__
    if (SDL_GetHint(SDL_HINT_RENDER_DRIVER)) return true;
    std::error_code error;    // there may be no such folder
    for (const auto& entry : std::filesystem::directory_iterator("/dev/dri", error))
        if (entry.path().filename().string().starts_with("renderD")) return true;
    return std::filesystem::exists("/dev/nvidiactl", error);
#else
    return true;
#endif
}

// OpenGL in software takes several times as much processor time as drawing into memory.
bool IsWorthUsing(const GraphicsInfo& card) {
    const bool isPlayed = card.name.starts_with("llvmpipe") || card.name.starts_with("softpipe");
    return !isPlayed || SDL_GetHint(SDL_HINT_RENDER_DRIVER);    // unless somebody asks for it
}

// Without a display SDL ends up with a driver that shows nothing.
bool HasDisplay() {
    const std::string driver = SDL_GetCurrentVideoDriver();
    const char* wanted = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    return (driver != "offscreen" && driver != "dummy") || (wanted && *wanted);
}

SDL_Rect PlaceOnScreen() {
    SDL_Rect screen{}, usable{};
    SDL_GetDisplayBounds(0, &screen);
    SDL_GetDisplayUsableBounds(0, &usable);
    const auto part = [](const SDL_Rect& r) { return Rect{float(r.x), float(r.y), float(r.w), float(r.h)}; };
    const Rect place = PlaceForWindow(part(screen), part(usable));
    return {int(place.x), int(place.y), int(place.width), int(place.height)};
}

void SetIcon(SDL_Window* window, const std::string& file) {
    constexpr int side = 64;    // some taskbars stretch what isn't square
    SDL_RWops* bytes = SDL_RWFromFile(file.c_str(), "rb");
    const SurfacePtr drawn(IMG_LoadSizedSVG_RW(bytes, side, side));
    if (bytes) SDL_RWclose(bytes);
    const SurfacePtr icon(SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_RGBA32));
    if (!drawn) return;
    SDL_Rect middle{(side - drawn->w) / 2, (side - drawn->h) / 2, 0, 0};
    SDL_SetSurfaceBlendMode(drawn.get(), SDL_BLENDMODE_NONE);
    SDL_BlitSurface(drawn.get(), nullptr, icon.get(), &middle);
    SDL_SetWindowIcon(window, icon.get());
}

}    // namespace

Rect PlaceForWindow(const Rect& screen, const Rect& usable) {
    const Rect& room = usable.width > 0 ? usable : screen;
    constexpr float usualWidth = 1280;
    constexpr float frame = 48;    // title bars and borders take less; SDL learns how much once the window is open
    const auto widthIn = [](Vec2 size) { return std::min(size.x, size.y * 16 / 9); };
    const float wanted = std::max(usualWidth, widthIn(screen.Size()) * 2 / 3);
    const float width = std::floor(std::min(wanted, widthIn(room.Size() - Vec2{frame, frame})));
    const float height = std::round(width * 9 / 16);
    return {room.Center().x - width / 2, room.Center().y - (height + frame) / 2, width, height};
}

std::unique_ptr<Target> OpenWindowTarget(const std::string& title, int width, int height, const std::string& icon) {
    const auto fail = [](const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); };
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());    // the desktop tells who keeps the screen awake
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("there is no display");
    if (!HasDisplay()) throw std::runtime_error("there is no display");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");    // the press that brings the window to the front counts too
    // Some presses of the mouse come only as a finger's: see PumpWindowEvents.
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");
    // Else some desktops do without shadows and effects, in all windows, as long as this one is open.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_Rect place{SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
    if (width == 0) place = PlaceOnScreen();
    WindowPtr window(SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h,
                                      SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
    if (!window) fail("the window can't be opened");
    SetIcon(window.get(), icon);
    SDL_SetWindowMinimumSize(window.get(), 480, 270);
    // Events call it only when the window moves to another display.
    screen.ReadDisplays(SDL_GetWindowDisplayIndex(window.get()));

    const SDL_BlendMode premultiplied =
        SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                   SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    std::shared_ptr<SDL_Renderer> renderer(
        MayHaveCard() ? SDL_CreateRenderer(window.get(), -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC)
                      : nullptr,
        [](SDL_Renderer* old) {
            if (old) SDL_DestroyRenderer(old);
        });
    if (renderer && SDL_SetRenderDrawBlendMode(renderer.get(), premultiplied) == 0) {
        if (const GraphicsInfo card = DescribeCard(renderer.get()); IsWorthUsing(card)) {
            device.Graphics.Set(card);
            return std::make_unique<CardTarget>(std::move(window), std::move(renderer), premultiplied);
        }
    }
    renderer.reset();
    // X11 takes plain pixels; they need no detour through the card that was just turned down.
    if (SDL_GetCurrentVideoDriver() == std::string("x11")) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    device.Graphics.Set({"", "software", 0, GraphicsApi::Software, ""});
    return std::make_unique<PlainWindowTarget>(std::move(window));
}

}    // namespace engine
