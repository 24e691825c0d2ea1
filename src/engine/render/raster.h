#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/async/task.h"
#include "engine/render/texture.h"

struct SDL_Surface;

namespace engine {

// Pixels ready to be drawn: four bytes each, red first, premultiplied, upper row first.
struct Raster : std::enable_shared_from_this<Raster> {
    Raster(int width, int height) : width(width), height(height), pixels(std::size_t(width) * height) {}
    std::uint32_t* Row(int y) { return pixels.data() + std::size_t(y) * width; }
    const std::uint32_t* Row(int y) const { return pixels.data() + std::size_t(y) * width; }

    int width, height;
    std::vector<std::uint32_t> pixels;
    std::uint32_t version = 0;    // grows with every change of the pixels

    // What a graphics card keeps of it; belongs to the surface that made it.
    struct Copy {
        virtual ~Copy() = default;
    };
    mutable std::shared_ptr<Copy> copy;

    // What its squares hold, row by row. Found at first use.
    struct Squares {
        static constexpr int Side = 32;
        enum Content : char { Mixed, Nothing, Solid };    // solid hides what lies below
        int columns;
        std::uint32_t version;    // of the raster
        std::vector<Content> contents;

        bool AreAll(Content content, int left, int top, int right, int bottom) const;
    };
    const Squares& FindSquares() const;

private:
    mutable std::shared_ptr<const Squares> _squares;
};

// One or more rasters of the same picture.
struct Texture::Picture {
    std::string name;
    Vec2 size;              // exact: an SVG may measure 183.7
    std::string drawing;    // the SVG's text; empty for a picture made of pixels

    Raster& Original();    // at its own size
    void SetOriginal(std::unique_ptr<Raster> raster);
    void Changed();    // call it after changing pixels

    // For showing the whole of it `size` pixels large. While a size changes from frame to frame a near one is good
    // enough, unless `still` asks for the very size.
    const Raster& For(Vec2 size, bool still);
    std::unique_ptr<Raster> Make(int width, int height);    // throws std::runtime_error when it can't be drawn

    // Like For, but never waits for an illustration, a drawing that takes too long to rasterise within a frame: the
    // pool does that, and until it is ready this is another size of it, or null.
    const Raster* ReadyFor(Vec2 size);
    Task<> Prepare(Vec2 size);                                  // done when ReadyFor has that very size
    void Forget(std::int64_t unusedSince, bool keepsLatest);    // frees the sizes not asked for since that frame

private:
    struct Sized {
        int width, height;
        std::int64_t lastFrame;                                      // in which it was asked for
        int frames = 1;                                              // in a row
        std::shared_ptr<Raster> raster = {};                         // none as long as the size may still be changing
        std::optional<Task<std::shared_ptr<Raster>>> making = {};    // on the pool
    };
    bool IsIllustration(Vec2 shown) const;
    Sized& Want(Vec2 shown);
    void StartMaking(Sized& sized);
    void CollectMade();

    std::shared_ptr<Raster> _original;
    std::vector<Sized> _sized;
};

inline std::int64_t drawnFrames = 0;    // so far; tells whether a size was asked for in a row

constexpr int ForgottenFrames = 300;    // a raster that was not drawn for so long may be freed

void ForgetUnusedArt();    // frees the rasters of art that no view holds, and old sizes of the rest

struct FreeSurface {
    void operator()(SDL_Surface* surface) const;
};
using SurfacePtr = std::unique_ptr<SDL_Surface, FreeSurface>;
std::unique_ptr<Raster> ToRaster(const std::string& name, SurfacePtr surface);    // throws std::runtime_error

std::uint32_t PackPixel(Color color);    // premultiplies
Color UnpackPixel(std::uint32_t pixel);

}    // namespace engine
