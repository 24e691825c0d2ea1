/*
 * Turns PNG, JPEG and SVG bytes into rasters of premultiplied RGBA pixels, and keeps versions of
 * each picture in the sizes at which it is shown. A picture is either pixels or the text of a
 * drawing: new sizes are averaged from the pixels or rasterised afresh from the text. Want keeps
 * the list of sizes and counts the frames in which each is asked for; by that count For and
 * ReadyFor choose between making the exact size and using one that is near. For makes a raster on
 * the spot, while ReadyFor leaves costly drawings to the pool and collects them in a later frame.
 * An edit turns a drawing into pixels and drops all the sizes made before.
 */
#include "engine/render/texture.h"

#include <SDL_image.h>
#include <png.h>
#include <turbojpeg.h>

#include <cmath>
#include <cstring>
#include <new>
#include <pugixml.hpp>
#include <span>
#include <sstream>
#include <stdexcept>

#include "engine/async/pool.h"
#include "engine/base/console.h"
#include "engine/render/drawing_faults.h"
#include "engine/render/raster.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

// In pixels. At 4 bytes each the largest raster takes 64 MB.
constexpr std::int64_t LargestArea = 4096 * 4096;
constexpr int SettledFrames = 3;    // a size that is asked for so many frames in a row has stopped changing

[[noreturn]] void Refuse(const std::string& name, const std::string& reason) {
    throw std::runtime_error(name + ": " + reason);
}

// The sides are tested before their product, so the product can't overflow. Loaders call this
// before they allocate the pixels.
void CheckSize(const std::string& name, std::int64_t width, std::int64_t height) {
    if (width <= 0 || height <= 0) Refuse(name, "the picture has no size");
    if (width > Texture::LargestSide || height > Texture::LargestSide || width * height > LargestArea)
        Refuse(name, "the picture is too large: " + std::to_string(width) + " x " + std::to_string(height));
}

// Alpha is the highest byte. Adding 127 rounds to the nearest: 200 at alpha 128 gives (25600 +
// 127) / 255 = 100.
std::uint32_t Premultiply(std::uint32_t pixel) {
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 255) return pixel;
    const auto channel = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
    return channel(0) | channel(8) | channel(16) | alpha << 24;
}

// The way back, with a loss: 100 at alpha 128 gives (25500 + 64) / 128 = 199, where 200 went in.
// Alpha 0 would divide by zero, and the limit of 255 keeps a channel that is above its alpha from
// spilling into the next one.
std::uint32_t Unpremultiply(std::uint32_t pixel) {
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 255 || alpha == 0) return pixel;
    const auto channel = [&](int shift) {
        return std::min(255u, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
    };
    return channel(0) | channel(8) | channel(16) | alpha << 24;
}

// SDL reads straight from the bytes, so they must live until this returns. The loader leaves the
// stream open, hence the close here. A failure comes back as null, which ToRaster turns into an
// exception.
template <class Container> SurfacePtr Load(SDL_Surface* (*load)(SDL_RWops*), const Container& bytes) {
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    SurfacePtr surface(file ? load(file) : nullptr);
    if (file) SDL_RWclose(file);
    return surface;
}

std::unique_ptr<Raster> UnpackPng(const std::string& name, const Bytes& bytes) {
    struct Reading {
        // What libpng hasn't read yet.
        std::span<const std::uint8_t> rest;
        // Kept here because the jump carries only a number.
        std::string error = {};
        png_structp png = nullptr;
        png_infop info = nullptr;

        // Runs for exceptions too, and copes with either pointer still being null.
        ~Reading() { png_destroy_read_struct(&png, &info, nullptr); }
    } reading{bytes};
    // libpng doesn't allow this function to return, so it has to jump. The target is the setjmp of
    // the step that is running.
    const auto fail = [](png_structp png, const char* error) {
        static_cast<Reading*>(png_get_error_ptr(png))->error = error;
        png_longjmp(png, 1);
    };
    const auto ignoreWarning = [](png_structp, const char*) {};    // a stranger could fill the log with them
    // libpng asks for an exact count, so a shorter rest is an error and never a partial read.
    const auto read = [](png_structp png, std::uint8_t* to, std::size_t count) {
        auto& rest = static_cast<Reading*>(png_get_io_ptr(png))->rest;
        if (count > rest.size()) png_error(png, "it ends too early");
        std::memcpy(to, rest.data(), count);
        rest = rest.subspan(count);
    };
    reading.png = png_create_read_struct(PNG_LIBPNG_VER_STRING, &reading, fail, ignoreWarning);
    reading.info = png_create_info_struct(reading.png);
    // Without a png there is no info either, so one test covers both.
    if (!reading.info) throw std::bad_alloc();
    // An error jumps back to here, so a step must hold nothing that is to be freed.
    const auto run = [&](auto step) {
        // Set anew for each step, since the target is lost once this lambda returns. The first
        // pass gives 0 and goes on; after a jump it gives 1, and from here an exception can be
        // thrown in the usual way.
        if (setjmp(png_jmpbuf(reading.png))) Refuse(name, "the picture is broken: " + reading.error);
        step(reading.png, reading.info);
    };

    run([&](png_structp png, png_infop info) {
        png_set_read_fn(png, &reading, read);
        // Only what makes the pixels: 2 MB of packed texts would take 2 GB.
        png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);
        png_read_info(png, info);
    });
    const auto width = png_get_image_width(reading.png, reading.info);
    const auto height = png_get_image_height(reading.png, reading.info);
    // Only the header has been read so far, so a huge picture is refused before it takes memory.
    CheckSize(name, width, height);
    auto raster = std::make_unique<Raster>(width, height);
    // Filled outside the step, as a jump out of the step would skip the vector's destructor.
    std::vector<png_bytep> rows;
    for (int y = 0; y < raster->height; y++) rows.push_back(reinterpret_cast<png_bytep>(raster->Row(y)));
    run([&](png_structp png, png_infop) {
        // Whatever the PNG holds becomes four bytes a pixel, which is the room that each row has:
        // palettes, small greys and a transparent colour are expanded, 16 bits are cut to 8, grey
        // becomes RGB, and where alpha is missing it is 255.
        png_set_expand(png);
        png_set_strip_16(png);
        png_set_gray_to_rgb(png);
        png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
        png_read_image(png, rows.data());
    });
    std::transform(raster->pixels.begin(), raster->pixels.end(), raster->pixels.begin(), Premultiply);
    return raster;
}

// A JPEG has no alpha and is unpacked with 255, so its pixels need no premultiplying.
std::unique_ptr<Raster> UnpackJpeg(const std::string& name, const Bytes& bytes) {
    const std::unique_ptr<void, int (*)(tjhandle)> decoder(tjInitDecompress(), tjDestroy);
    int width = 0, height = 0, sampling = 0, colors = 0;
    // Also fails for a rare sampling of the colours, which is unpacked all the same; the size is known then.
    tjDecompressHeader3(decoder.get(), bytes.data(), bytes.size(), &width, &height, &sampling, &colors);
    CheckSize(name, width, height);
    auto raster = std::make_unique<Raster>(width, height);
    // A pitch of 0 means rows without gaps. The limit on scans keeps a small progressive file from
    // occupying the decoder for very long.
    const int result =
        tjDecompress2(decoder.get(), bytes.data(), bytes.size(), reinterpret_cast<std::uint8_t*>(raster->pixels.data()),
                      width, 0, height, TJPF_RGBA, TJFLAG_LIMITSCANS);
    // After a warning, as for one that was cut off, there is still something to see.
    if (result != 0 && tjGetErrorCode(decoder.get()) == TJERR_FATAL)
        Refuse(name, std::string("the picture is broken: ") + tjGetErrorStr2(decoder.get()));
    return raster;
}

// Each new pixel is the mean of the area that it covers.
std::unique_ptr<Raster> Shrink(const Raster& from, int width, int height) {
    // The old pixels under one new pixel, along one axis: the first of them and the part that each
    // contributes. The weights add up to 1.
    struct Share {
        int first;
        std::vector<float> weights;
    };
    // From 5 to 2 the step is 2.5: the first new pixel takes 0.4, 0.4 and 0.2 of pixels 0 to 2,
    // the second 0.2, 0.4 and 0.4 of pixels 2 to 4.
    const auto shares = [](int size, int newSize) {
        std::vector<Share> list;
        const double step = static_cast<double>(size) / newSize;
        for (int i = 0; i < newSize; i++) {
            // Without the limit a rounding error could push the end past the size and add a pixel
            // that doesn't exist.
            const double start = i * step, end = std::min<double>(size, start + step);
            Share share{static_cast<int>(start), {}};
            for (int at = share.first; at < end; at++)
                share.weights.push_back(
                    static_cast<float>((std::min(end, at + 1.0) - std::max(start, double(at))) / (end - start)));
            list.push_back(std::move(share));
        }
        return list;
    };
    // The weight of an old pixel is that of its column times that of its row, so the axes can be
    // done one after the other. As the pixels are premultiplied, transparent ones don't tint the
    // mean.
    const std::vector<Share> columns = shares(from.width, width), rows = shares(from.height, height);
    auto small = std::make_unique<Raster>(width, height);
    // One row in the old width, already averaged downwards; the columns are then averaged from it.
    std::vector<float> sums(std::size_t(from.width) * 4);
    for (int y = 0; y < height; y++) {
        std::fill(sums.begin(), sums.end(), 0.f);
        for (std::size_t i = 0; i < rows[y].weights.size(); i++) {
            const auto* bytes = reinterpret_cast<const std::uint8_t*>(from.Row(rows[y].first + static_cast<int>(i)));
            for (std::size_t at = 0; at < sums.size(); at++) sums[at] += rows[y].weights[i] * bytes[at];
        }
        auto* bytes = reinterpret_cast<std::uint8_t*>(small->Row(y));
        for (const Share& share : columns)
            for (int channel = 0; channel < 4; channel++) {
                // Makes the cast below round to the nearest instead of down.
                float sum = 0.5f;
                for (std::size_t i = 0; i < share.weights.size(); i++)
                    sum += share.weights[i] * sums[(share.first + i) * 4 + channel];
                *bytes++ = static_cast<std::uint8_t>(sum);
            }
    }
    return small;
}

// Safe on any thread.
std::unique_ptr<Raster> Rasterise(const std::string& name, const std::string& drawing, Vec2 size, int width,
                                  int height) {
    // The result isn't looked at, as FromDrawing stores a drawing only after parsing it without
    // error.
    pugi::xml_document document;
    document.load_buffer(drawing.data(), drawing.size());
    pugi::xml_node root = document.child("svg");
    // Removed first, because appending would leave two attributes of the same name.
    const auto set = [&](const char* attribute, const std::string& value) {
        root.remove_attribute(attribute);
        root.append_attribute(attribute) = value.c_str();
    };
    // Must come before the new width and height: without a viewBox they would only change the
    // canvas and not scale what is on it. The aspect ratio is given up because both sides are
    // rounded on their own.
    if (!root.attribute("viewBox")) set("viewBox", "0 0 " + std::to_string(size.x) + " " + std::to_string(size.y));
    set("width", std::to_string(width));
    set("height", std::to_string(height));
    set("preserveAspectRatio", "none");
    std::ostringstream text;
    document.save(text, "", pugi::format_raw);
    // The temporary string lives to the end of this statement, which is as long as Load reads from
    // it.
    auto raster = ToRaster(name, Load(IMG_LoadSVG_RW, text.str()));
    // The sizes are looked up by what was asked for, so a raster of another size must not get
    // among them.
    if (raster->width != width || raster->height != height)
        Refuse(name, "the SVG can't be drawn: is its viewBox sound?");
    return raster;
}

// Files hold colours that aren't premultiplied, so a converted copy is saved and the raster stays
// as it is.
template <class Save> Bytes Encode(const Raster& raster, Save save) {
    std::vector<std::uint32_t> pixels(raster.pixels.size());
    std::transform(raster.pixels.begin(), raster.pixels.end(), pixels.begin(), Unpremultiply);
    // The surface only borrows the pixels. It is declared after them and so is freed before them.
    const SurfacePtr surface(SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), raster.width, raster.height, 32,
                                                                raster.width * 4, SDL_PIXELFORMAT_RGBA32));
    Bytes bytes(pixels.size() * 5 + 65536);    // more than any form of it takes
    SDL_RWops* file = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    // The save functions must leave the stream open, as its position then tells how many bytes
    // were written. The exception waits until it is closed.
    const bool saved = surface && file && save(surface.get(), file) == 0;
    bytes.resize(file ? static_cast<std::size_t>(SDL_RWtell(file)) : 0);
    if (file) SDL_RWclose(file);
    if (!saved) throw std::runtime_error(std::string("the picture can't be encoded: ") + SDL_GetError());
    return bytes;
}

}    // namespace

void FreeSurface::operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }

// Takes the result of a loader unchecked: null ends in an exception with SDL's own message.
std::unique_ptr<Raster> ToRaster(const std::string& name, SurfacePtr surface) {
    // A failed conversion gives null as well and is caught by the next test.
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) Refuse(name, std::string("the picture is broken: ") + SDL_GetError());
    auto raster = std::make_unique<Raster>(surface->w, surface->h);
    for (int y = 0; y < raster->height; y++) {
        // The rows of a surface may be padded, so each is found by the pitch and not by the width.
        const auto* row = reinterpret_cast<const std::uint32_t*>(static_cast<const std::uint8_t*>(surface->pixels) +
                                                                 y * surface->pitch);
        std::transform(row, row + raster->width, raster->Row(y), Premultiply);
    }
    return raster;
}

// Multiplies before it rounds, which is finer than packing first. Red at alpha 0.5 becomes 128 in
// both red and alpha.
std::uint32_t PackPixel(Color color) {
    const auto byte = [](float value) { return static_cast<std::uint32_t>(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    const float alpha = std::clamp(color.a, 0.f, 1.f);
    return byte(color.r * alpha) | byte(color.g * alpha) << 8 | byte(color.b * alpha) << 16 | byte(alpha) << 24;
}

// The colour is only as fine as its alpha allows: at alpha 1 a channel comes back as 0 or 255.
Color UnpackPixel(std::uint32_t pixel) {
    const std::uint32_t plain = Unpremultiply(pixel);
    return Color::FromBytes(plain & 255, plain >> 8 & 255, plain >> 16 & 255, plain >> 24);
}

// Pixels need the original to be there; a drawing doesn't, and is sharp in any size.
std::unique_ptr<Raster> Texture::Picture::Make(int width, int height) {
    return drawing.empty() ? Shrink(*_original, width, height) : Rasterise(name, drawing, size, width, height);
}

// For a drawing it is made at the first call, in the drawing's own size, and then kept.
Raster& Texture::Picture::Original() {
    if (!_original) _original = Make(static_cast<int>(std::lround(size.x)), static_cast<int>(std::lround(size.y)));
    return *_original;
}

// The size is read before the raster is moved away. The sizes made so far show the old picture, so
// they go.
void Texture::Picture::SetOriginal(std::unique_ptr<Raster> raster) {
    size = Vec2{static_cast<float>(raster->width), static_cast<float>(raster->height)};
    drawing.clear();
    _original = std::move(raster);
    _sized.clear();
}

// Needs the original, so call Original first. The raster remains the same object; only its version
// tells that it is different. If the drawing stayed, the next size would be made from it, without
// the edit.
void Texture::Picture::Changed() {
    _original->version++;
    drawing.clear();    // from now on it is made of pixels
    _sized.clear();
}

// Finds the entry for a size in whole pixels or adds one, without making its raster. The next call
// may erase entries, so don't hold the reference across it.
Texture::Picture::Sized& Texture::Picture::Want(Vec2 shown) {
    const int width = std::clamp(static_cast<int>(std::lround(shown.x)), 1, LargestSide);
    const int height = std::clamp(static_cast<int>(std::lround(shown.y)), 1, LargestSide);
    const auto found = std::find_if(_sized.begin(), _sized.end(),
                                    [&](const Sized& sized) { return sized.width == width && sized.height == height; });
    if (found == _sized.end()) {
        // Old sizes are cleared out only when a new one comes. The latest stays, so that there is
        // something to show meanwhile.
        Forget(drawnFrames - ForgottenFrames, /*keepsLatest=*/true);
        return _sized.emplace_back(Sized{width, height, drawnFrames});
    }
    // Counts frames in a row, however often it is asked for in each. With 2 counted up to frame 8,
    // a call in frame 9 makes it 3, another in frame 9 changes nothing, and one in frame 11 starts
    // again at 1.
    if (found->lastFrame < drawnFrames) found->frames = found->lastFrame == drawnFrames - 1 ? found->frames + 1 : 1;
    found->lastFrame = drawnFrames;
    return *found;
}

const Raster& Texture::Picture::For(Vec2 shown, bool still) {
    constexpr std::size_t MostStillSizes = 16;    // more of them belong to particles and the like
    // Enlarging pixels gains nothing, so the original serves. The half matches the rounding: 99.6
    // of 100 would be 100 anyway, while 99.4 gets a version of its own.
    if (drawing.empty() && (shown.x > size.x - 0.5f || shown.y > size.y - 0.5f)) return *_original;
    const auto make = [&](Sized& sized) -> const Raster& {
        if (!sized.raster) sized.raster = Make(sized.width, sized.height);
        return *sized.raster;
    };
    Sized& wanted = Want(shown);
    // The exact size is made if it has settled, if there is no other to fall back on, or if the
    // caller says that it stands still and there aren't too many sizes yet.
    if (wanted.raster || wanted.frames >= SettledFrames || _sized.size() == 1 ||
        (still && _sized.size() <= MostStillSizes))
        return make(wanted);

    // The narrowest raster that is no smaller on either side, so that it is never stretched. For a
    // width of 100 one of 300 will still do, one of 301 won't.
    const Raster* best = nullptr;
    for (const Sized& sized : _sized)
        if (sized.raster && sized.width >= wanted.width && sized.height >= wanted.height &&
            (!best || sized.width < best->width))
            best = sized.raster.get();
    if (best && best->width <= 3 * wanted.width) return *best;

    // It grows or shrinks: a few sizes serve all of it.
    float factor = 1;
    while (size.x * factor < shown.x || size.y * factor < shown.y) factor *= 2;
    while (size.x * factor >= 2 * shown.x && size.y * factor >= 2 * shown.y && factor > 1e-3f) factor /= 2;
    // The factor is a power of two, so one raster serves a whole range: a picture of 100 x 100 is
    // made at 50 x 50 for all square sizes above 25 and up to 50. The lower limit of the factor
    // ends the halving when the shown size is 0.
    return make(Want(size * factor));
}

// Drawings that may take too long to rasterise within a frame: 300 x 300 counts by its area, 200 x
// 200 only with a long text.
bool Texture::Picture::IsIllustration(Vec2 shown) const {
    constexpr float largeArea = 256 * 256;
    constexpr std::size_t manyShapes = 12'000;    // bytes of SVG
    return !drawing.empty() && (shown.x * shown.y > largeArea || drawing.size() > manyShapes);
}

// Doesn't wait for the pool: it gives the exact raster, else the largest there is, else null. What
// is done is collected first, so that it shows in this very frame.
const Raster* Texture::Picture::ReadyFor(Vec2 shown) {
    CollectMade();
    if (!IsIllustration(shown)) return &For(shown, /*still=*/false);
    Sized& wanted = Want(shown);
    if (wanted.raster) return wanted.raster.get();

    Sized* largest = nullptr;
    for (Sized& sized : _sized)
        if (sized.raster && (!largest || sized.width > largest->width)) largest = &sized;
    // One at a time for each picture, so a changing size can't fill the pool.
    const bool isBusy = std::ranges::any_of(_sized, [](const Sized& sized) { return sized.making.has_value(); });
    // With 400 at hand, a width of 900 is started at once, as 800 is less; a width of 700 waits
    // until it has settled.
    const bool isBlurred = !largest || 2 * largest->width < wanted.width;
    if (!isBusy && (isBlurred || wanted.frames >= SettledFrames)) StartMaking(wanted);
    if (!largest) return nullptr;
    // Counts as used, or Forget could drop the raster that is on the screen.
    largest->lastFrame = drawnFrames;
    return largest->raster.get();
}

// For waiting until a size is there. A task that is already running is shared and not started
// twice; ReadyFor collects its raster later.
Task<> Texture::Picture::Prepare(Vec2 shown) {
    Sized& wanted = Want(shown);
    if (wanted.raster) return Task<>::Done();
    if (!wanted.making) StartMaking(wanted);
    return *wanted.making;
}

void Texture::Picture::StartMaking(Sized& sized) {
    // The job gets copies, so the picture may change or go away while it runs.
    sized.making =
        StartOnPool([name = name, drawing = drawing, size = size, width = sized.width, height = sized.height] {
            const std::shared_ptr<Raster> raster = Rasterise(name, drawing, size, width, height);
            raster->FindSquares();    // in advance, as it takes a while
            return raster;
        });
}

void Texture::Picture::CollectMade() {
    // The task is taken out before its result is asked for, so the entry isn't left busy even if
    // that throws.
    for (Sized& sized : _sized)
        if (sized.making && sized.making->IsDone()) sized.raster = std::exchange(sized.making, {})->Result();
}

// With a limit of 500 and the newest raster last used in frame 320, keepsLatest lowers the limit
// to 320, and only what is older goes. Entries with neither raster nor task don't count as the
// latest, as they have nothing to show.
void Texture::Picture::Forget(std::int64_t unusedSince, bool keepsLatest) {
    std::int64_t latest = -1;
    for (const Sized& sized : _sized)
        if (sized.raster || sized.making) latest = std::max(latest, sized.lastFrame);
    if (keepsLatest && latest >= 0) unusedSince = std::min(unusedSince, latest);
    std::erase_if(_sized, [&](const Sized& sized) { return sized.lastFrame < unusedSince; });
}

Texture::Texture(std::unique_ptr<Picture> picture) : _picture(std::move(picture)) {}
Texture::~Texture() = default;

std::shared_ptr<Texture> Texture::FromBytes(const Bytes& bytes, std::string name) {
    auto picture = std::make_unique<Picture>();
    picture->name = std::move(name);
    // The kind is told by the first bytes; the name serves only for messages.
    const auto startsWith = [&](std::string_view start) {
        return bytes.size() >= start.size() && std::memcmp(bytes.data(), start.data(), start.size()) == 0;
    };
    if (startsWith("\x89PNG")) {
        picture->SetOriginal(UnpackPng(picture->name, bytes));
    } else if (startsWith("\xFF\xD8")) {
        picture->SetOriginal(UnpackJpeg(picture->name, bytes));
    } else {
        Refuse(picture->name, "it is no JPEG or PNG");
    }
    return std::shared_ptr<Texture>(new Texture(std::move(picture)));
}

std::shared_ptr<Texture> Texture::FromDrawing(const Bytes& bytes, std::string name) {
    pugi::xml_document document;
    const auto result = document.load_buffer(bytes.data(), bytes.size());
    if (!result) Refuse(name, std::string("the SVG is broken: ") + result.description());
    const pugi::xml_node root = document.child("svg");
    if (!root) Refuse(name, "it is no SVG");
    double width = root.attribute("width").as_double(), height = root.attribute("height").as_double(), x, y;
    // If either side is missing, both come from the viewBox: "0 0 24 24" gives 24 x 24. If that
    // has no size either, CheckSize refuses it.
    if (width <= 0 || height <= 0) std::istringstream(root.attribute("viewBox").value()) >> x >> y >> width >> height;
    // Written as a negation so that NaN is caught too. Rounding such values would be undefined; a
    // million by a million is simply refused as too large.
    if (!(width < 1e6 && height < 1e6)) width = height = 1e6;
    CheckSize(name, std::llround(width), std::llround(height));
    auto picture = std::make_unique<Picture>();
    // From here on the name is in the picture. Name, size and drawing must all be set before the
    // test below, as Make reads them.
    picture->name = std::move(name);
    picture->size = {static_cast<float>(width), static_cast<float>(height)};
    picture->drawing.assign(bytes.begin(), bytes.end());
    picture->Make(1, 1);    // a test: the drawing library is stricter than the parser
    // Only a report: the texture is made all the same.
    if (const std::string faults = FindDrawingFaults(root); !faults.empty())
        console.Error(picture->name + " isn't shown as it was drawn, because of " + faults +
                      ". assets/art/README.md says what works.");
    return std::shared_ptr<Texture>(new Texture(std::move(picture)));
}

std::shared_ptr<Texture> Texture::FromFile(const std::string& path) {
    const Bytes bytes = files::ReadBytes(path);
    // For a tree.png this looks for tree.svg and tree.jpg beside it. It only reports them; the
    // path that was asked for is loaded.
    for (const char* ending : {".svg", ".png", ".jpg"})
        if (const std::string other = path.substr(0, path.rfind('.')) + ending;
            other != path && files::FileExists(other))
            console.Error(path + " and " + other + " are one picture: remove one of them.");
    // Only an SVG is known by its ending, so a JPEG that is named .png still loads.
    return path.ends_with(".svg") ? FromDrawing(bytes, path) : FromBytes(bytes, path);
}

std::shared_ptr<Texture> Texture::Blank(int width, int height, Color color) {
    CheckSize("blank", width, height);
    auto raster = std::make_unique<Raster>(width, height);
    std::fill(raster->pixels.begin(), raster->pixels.end(), PackPixel(color));
    auto picture = std::make_unique<Picture>();
    picture->SetOriginal(std::move(raster));
    return std::shared_ptr<Texture>(new Texture(std::move(picture)));
}

const std::string& Texture::Name() const { return _picture->name; }
// Rounded just as in Original, so coordinates checked against it fit the raster.
int Texture::Width() const { return static_cast<int>(std::lround(_picture->size.x)); }
int Texture::Height() const { return static_cast<int>(std::lround(_picture->size.y)); }
Vec2 Texture::Size() const { return _picture->size; }

// Here y counts from the bottom, but the rows from the top: with a height of 10, y = 0 is row 9.
// Outside the picture all is transparent.
Color Texture::Pixel(int x, int y) const {
    if (x < 0 || y < 0 || x >= Width() || y >= Height()) return {0, 0, 0, 0};
    return UnpackPixel(_picture->Original().Row(Height() - 1 - y)[x]);
}

void Texture::SetPixel(int x, int y, Color color) {
    if (x < 0 || y < 0 || x >= Width() || y >= Height()) return;
    _picture->Original().Row(Height() - 1 - y)[x] = PackPixel(color);
    // Drops every made size, so the next showing has to make its own again.
    _picture->Changed();
}

// Copies the pixels, so a drawing arrives as pixels in its own size. The copy is complete before
// the old raster goes, which makes copying from itself harmless.
void Texture::CopyFrom(const Texture& other) {
    _picture->SetOriginal(std::make_unique<Raster>(other._picture->Original()));
}

// The 0 leaves the stream open, as Encode needs it.
Bytes Texture::ToPng() const {
    return Encode(_picture->Original(),
                  [](SDL_Surface* surface, SDL_RWops* file) { return IMG_SavePNG_RW(surface, file, 0); });
}

// JPEG has no alpha, so transparency is lost.
Bytes Texture::ToJpeg(int quality) const {
    return Encode(_picture->Original(),
                  [&](SDL_Surface* surface, SDL_RWops* file) { return IMG_SaveJPG_RW(surface, file, 0, quality); });
}

}    // namespace engine
