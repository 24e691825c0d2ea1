#include "table/rules/SortTile.h"

namespace Tessaro {

SortTile::SortTile(int id, int indicator) : Index(id) {
    const int face = (indicator % FaceCount + FaceCount) % FaceCount;    // whatever the server sent
    const int okey = face % 13 == 12 ? face - 12 : face + 1;
    TileType = id == 104 || id == 105 ? Type::Joker : id % FaceCount == okey ? Type::Okey : Type::Regular;
    SetFace(TileType == Type::Regular ? id % FaceCount : okey);
}

void SortTile::SetFace(int face) {
    Color = face / 13;
    Value = face % 13 + 1;
}

}    // namespace Tessaro
