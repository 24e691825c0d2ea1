#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/texture.h"

namespace engine {

// Pixels ready to be drawn: four bytes each, red first, premultiplied, upper row first.
struct Raster {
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
};

// One or more rasters of the same picture.
struct Texture::Picture {
    std::string name;
    Vec2 size;              // exact: an SVG may measure 183.7
    std::string drawing;    // the SVG's text; empty for a picture made of pixels

    Raster& Original();    // at its own size
    void SetOriginal(std::unique_ptr<Raster> raster);
    void Changed();    // its pixels

    // For showing the whole of it `size` pixels large. While a size changes from frame to frame a near one is good
    // enough, unless `still` asks for the very size.
    const Raster& For(Vec2 size, bool still);
    std::unique_ptr<Raster> Make(int width, int height);    // throws std::runtime_error when it can't be drawn

private:
    struct Sized {
        int width, height;
        std::int64_t lastFrame;            // in which it was asked for
        int frames = 1;                    // in a row
        std::unique_ptr<Raster> raster;    // none as long as the size may still be changing
    };
    Sized& Want(Vec2 shown);

    std::unique_ptr<Raster> _original;
    std::vector<Sized> _sized;
};

inline std::int64_t drawnFrames = 0;    // so far; tells whether a size was asked for in a row

std::uint32_t PackPixel(Color color);    // premultiplies
Color UnpackPixel(std::uint32_t pixel);

}    // namespace engine
