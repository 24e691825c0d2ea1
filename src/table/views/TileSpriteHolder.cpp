#include "table/views/TileSpriteHolder.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

void SpriteHolder::Describe(engine::Fields& fields) {
    fields.Value("color", color);
    fields.Value("sprites", sprites);
}

void TileSpriteHolder::Describe(engine::Fields& fields) {
    fields.Records("spriteHolders", spriteHolders);
    fields.Value("backFace", backFace);
    fields.Value("fakeJoker", fakeJoker);
}

engine::SpritePtr TileSpriteHolder::GetSprite(const Tile& tile) const {
    return tile.IsFakeJoker() ? fakeJoker : Find(tile.Color, tile.Index);
}

engine::SpritePtr TileSpriteHolder::GetOpenNumberSprite(int number) const { return Find(TileColor::Red, number); }

engine::SpritePtr TileSpriteHolder::Find(TileColor color, int number) const {
    const auto holder = std::ranges::find(spriteHolders, color, &SpriteHolder::color);
    const auto place = static_cast<std::size_t>(number - Tile::MinTileIndex);
    return holder != spriteHolders.end() && place < holder->sprites.size() ? holder->sprites[place] : nullptr;
}

}  // namespace Tessaro
