#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/render/target.h"

namespace engine {

// What a frame draws, kept until it is complete, and for comparison with the next one.
class KeptFrame {
public:
    using Boxes = std::vector<Target::Box>;
    struct Part {
        std::shared_ptr<const Raster> raster;    // none for a plain colour
        std::uint32_t version;                   // of the raster
        Target::Box clip, pixels;                // the pixels are those around what it draws
        std::size_t first, count;                // of its vertices
    };

    void Clear();
    void Add(const Raster* raster, std::span<const Target::Vertex> vertices, const Target::Box& clip);
    const std::vector<Part>& Parts() const { return _parts; }
    std::span<const Target::Vertex> VerticesOf(const Part& part) const { return {&_vertices[part.first], part.count}; }

    bool operator==(const KeptFrame& other) const;
    Boxes ChangesSince(const KeptFrame& last) const;    // they cover all pixels that may differ
    static void Join(Boxes& boxes, Target::Box box);    // a few large boxes take less time than many small ones

private:
    bool IsSame(const Part& part, const KeptFrame& last, const Part& lastPart) const;

    std::vector<Part> _parts;
    std::vector<Target::Vertex> _vertices;
};

}    // namespace engine
