/*
 * Records the engine's current frame as pictures and rectangles, and draws them again with SDL's
 * software renderer for comparison. The constructor plays the draw list through a painter into
 * Recorder, a target that paints nothing and only stores what it is given. The draw list must
 * therefore hold the frame by then. DrawWithSdl works from the stored copies alone and leaves the
 * engine out of its timing.
 */
#include "tests/benchmarks/recorded_frame.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>

#include "engine/render/draw_list.h"
#include "engine/render/screen_painter.h"

namespace benchmarks {

using namespace engine;

// Takes the rectangles that show a picture, the turned ones only if they are asked for. It leaves out plain colours,
// tints, round shapes and soft edges, so the reference has rather less to do than the engine.
class RecordedFrame::Recorder : public Target {
public:
    explicit Recorder(RecordedFrame& frame) : _frame(frame) {}

    Vec2 Size() const override { return _frame._size; }
    bool IsStill() const override { return true; }
    void Clear() override {}
    std::unique_ptr<Raster> Read() override { return nullptr; }

    void Triangles(const Raster* raster, std::span<const Vertex> vertices, const Target::Box&) override {
        if (!raster) return;
        // The index of a new picture is the size of the list before it is appended. Pictures are
        // known by address and stored as copies, since the record is used after the painter is
        // done.
        const auto [known, isNew] = _known.try_emplace(raster, _frame._pictures.size());
        if (isNew) _frame._pictures.push_back(*raster);
        Raster& kept = _frame._pictures[known->second];
        if (kept.version != raster->version) kept = *raster;    // letters were added to a font's picture
        // Six vertices are the two triangles of a rectangle; fewer at the end are passed over.
        for (; vertices.size() >= 6; vertices = vertices.subspan(6)) {
            const Vertex &a = vertices[0], &b = vertices[1], &c = vertices[2];
            const auto isCorner = [&](Vec2 corner) { return Length(b.place - corner) < 0.01f; };
            // With a and c as opposite corners, b must be one of the other two if the rectangle is
            // upright: a (0, 0), b (10, 0), c (10, 5) is one. The tolerance takes up rounding of
            // floats.
            if (isCorner({a.place.x, c.place.y}) || isCorner({c.place.x, a.place.y}))
                _frame._pieces.push_back({known->second, Between(a.texel, c.texel), Between(a.place, c.place)});
            else if (_frame._kept == Pieces::All) AddTurned(known->second, vertices);
        }
    }

private:
    // Relies on the order a, b, c, then the fourth corner at 4 and a again at 5; other shapes fail
    // the test for a rectangle and are dropped.
    void AddTurned(std::size_t picture, std::span<const Vertex> v) {
        const Vertex &a = v[0], &b = v[1], &c = v[2], &d = v[4];
        const Vec2 right = b.place - a.place, down = d.place - a.place;
        const bool isRectangle = Length(a.place + right + down - c.place) < 0.1f && Length(v[5].place - a.place) < 0.1f;
        // Corners with the same texel column or row span no area of the picture.
        const bool isSoftEdge = a.texel.x == c.texel.x || a.texel.y == c.texel.y;
        if (!isRectangle || isSoftEdge) return;
        // SDL turns a rectangle about its middle, so the piece is stored upright with the same
        // middle and side lengths.
        const Vec2 middle = (a.place + c.place) * 0.5f, half = Vec2{Length(right), Length(down)} * 0.5f;
        constexpr double degreesOfRadian = 57.29577951308232;
        // A right side of (0, 10) gives 90 degrees. The cross product tells a mirrored piece:
        // right (10, 0) with down (0, -5) gives -50, so it is flipped.
        _frame._pieces.push_back({picture, Between(a.texel, c.texel), Between(middle - half, middle + half),
                                  std::atan2(right.y, right.x) * degreesOfRadian,
                                  right.x * down.y - right.y * down.x < 0});
    }

    // The order of the corners doesn't matter. From 10.4 to 20.6 is a start of 10 and a width of
    // 10; a side of 0.3 becomes 1, as SDL draws nothing for an empty rectangle.
    static RecordedFrame::Box Between(Vec2 one, Vec2 other) {
        const auto whole = [](float number) { return static_cast<int>(std::lround(number)); };
        return {whole(std::min(one.x, other.x)), whole(std::min(one.y, other.y)),
                std::max(1, whole(std::abs(one.x - other.x))), std::max(1, whole(std::abs(one.y - other.y)))};
    }

    RecordedFrame& _frame;
    std::map<const Raster*, std::size_t> _known;
};

RecordedFrame::RecordedFrame(Pieces kept) : _kept(kept), _size(camera.ScreenSize()) {
    Recorder recorder(*this);
    ScreenPainter painter(recorder, camera);
    drawList.Draw(painter);
}

void RecordedFrame::DrawWithSdl(benchmark::State& state) const {
    const auto whole = [](float side) { return static_cast<int>(side); };
    const std::shared_ptr<SDL_Surface> target(
        SDL_CreateRGBSurfaceWithFormat(0, whole(_size.x), whole(_size.y), 32, SDL_PIXELFORMAT_ABGR8888),
        SDL_FreeSurface);
    // Declared after the surface and so destroyed before it, for the renderer draws into it.
    const std::shared_ptr<SDL_Renderer> renderer(SDL_CreateSoftwareRenderer(target.get()), SDL_DestroyRenderer);
    std::vector<SDL_Texture*> textures;    // they end with the renderer
    for (const Raster& picture : _pictures) {
        SDL_Texture* texture = textures.emplace_back(SDL_CreateTexture(
            renderer.get(), SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, picture.width, picture.height));
        SDL_UpdateTexture(texture, nullptr, picture.pixels.data(), picture.width * 4);
        // The top byte is alpha. Pictures without transparency are copied without blending, which
        // spares the reference needless work.
        const bool isOpaque = std::ranges::all_of(picture.pixels, [](auto pixel) { return pixel >> 24 == 255; });
        SDL_SetTextureBlendMode(texture, isOpaque ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
    }
    const auto toSdl = [](const Box& box) { return SDL_Rect{box.x, box.y, box.width, box.height}; };
    // An empty record counts as a failure; otherwise a frame of nothing would pass as a very fast
    // reference.
    bool isDrawn = !_pieces.empty();
    const auto draw = [&] {
        SDL_RenderClear(renderer.get());
        for (const Piece& piece : _pieces) {
            const SDL_Rect part = toSdl(piece.part), place = toSdl(piece.place);
            SDL_Texture* const texture = textures[piece.picture];
            const bool isUpright = piece.degrees == 0 && !piece.isMirrored;
            // SDL returns 0 on success, and one failed copy in any round keeps this false.
            isDrawn &= (isUpright ? SDL_RenderCopy(renderer.get(), texture, &part, &place)
                                  : SDL_RenderCopyEx(renderer.get(), texture, &part, &place, piece.degrees, nullptr,
                                                     piece.isMirrored ? SDL_FLIP_VERTICAL : SDL_FLIP_NONE)) == 0;
        }
        // SDL may queue its commands; presenting has them carried out within the measured time.
        SDL_RenderPresent(renderer.get());
    };
    draw();    // the first time it prepares each picture
    for (auto _ : state) draw();
    if (!isDrawn) state.SkipWithError("SDL2 doesn't draw the frame");
}

}    // namespace benchmarks
