#pragma once
#include <cstdint>

namespace Tessaro {

// Kinds of tiles: one bit for each number of each colour, 16 a colour.
using Faces = std::uint64_t;

// A tile as the sorter sees it. A fake okey has the okey's face, an okey any that it is given.
struct SortTile {
    enum class Type { Okey, Joker, Regular };
    static constexpr int FaceCount = 52;

    SortTile(int id, int indicator);
    int Face() const { return Color * 13 + Value - 1; }
    void SetFace(int face);
    Faces Bit() const { return Faces(1) << (Color * 16 + Value - 1); }

    int Index;    // the id
    Type TileType;
    int Color = 0, Value = 0;
};

}    // namespace Tessaro
