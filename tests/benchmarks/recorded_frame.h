#pragma once
#include <benchmark/benchmark.h>

#include <vector>

#include "engine/render/target.h"

namespace benchmarks {

// All that the scene draws at this moment, kept so that bare SDL2 can draw the same pictures.
class RecordedFrame {
public:
    // Turned and growing pictures count only in figures that are about them.
    enum class Pieces { Upright, All };
    explicit RecordedFrame(Pieces kept = Pieces::Upright);

    void DrawWithSdl(benchmark::State& state) const;    // in software, each picture ready in the size it is shown in

private:
    class Recorder;
    struct Box {
        int x, y, width, height;
    };
    struct Piece {
        std::size_t picture;
        Box part, place;
        double degrees = 0;    // clockwise, about the middle
        bool isMirrored = false;
    };

    Pieces _kept;
    engine::Vec2 _size;
    std::vector<engine::Raster> _pictures;
    std::vector<Piece> _pieces;
};

}    // namespace benchmarks
