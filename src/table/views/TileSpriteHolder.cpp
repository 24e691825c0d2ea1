/*
 * Looks up a tile's picture by colour and number in lists that are exposed as fields, with one
 * class for sprites and one for interface images. Both go through Find, except that a fake joker
 * has a picture of its own and skips the lists.
 */
#include "table/views/TileSpriteHolder.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {
namespace {

// The member pointer names the list to read, so one search serves both holder types. An unknown
// colour or a number out of range gives null.
template <class Holder>
engine::SpritePtr Find(const std::vector<Holder>& holders, std::vector<engine::SpritePtr> Holder::* faces,
                       TileColor color, int number) {
    const auto holder = std::ranges::find(holders, color, &Holder::color);
    // MinTileIndex lands on place 0; a lower number wraps round to a huge one and fails the size
    // test.
    const auto place = static_cast<std::size_t>(number - Tile::MinTileIndex);
    return holder != holders.end() && place < ((*holder).*faces).size() ? ((*holder).*faces)[place] : nullptr;
}

}    // namespace

void SpriteHolder::Describe(engine::Fields& fields) {
    fields.Value("color", color);
    fields.Value("sprites", sprites);
}

void Imageholder::Describe(engine::Fields& fields) {
    fields.Value("color", color);
    fields.Value("images", images);
}

void TileSpriteHolder::Describe(engine::Fields& fields) {
    fields.Records("spriteHolders", spriteHolders);
    fields.Value("backFace", backFace);
    fields.Value("fakeJoker", fakeJoker);
}

engine::SpritePtr TileSpriteHolder::GetSprite(const Tile& tile) const {
    return tile.IsFakeJoker() ? fakeJoker : Find(spriteHolders, &SpriteHolder::sprites, tile.Color, tile.Index);
}

engine::SpritePtr TileSpriteHolder::GetOpenNumberSprite(int number) const {
    return Find(spriteHolders, &SpriteHolder::sprites, TileColor::Red, number);
}

void TileImageHolder::Describe(engine::Fields& fields) {
    fields.Records("imageHolders", imageHolders);
    fields.Value("fakeJoker", fakeJoker);
}

engine::SpritePtr TileImageHolder::GetImage(const Tile& tile) const {
    return tile.IsFakeJoker() ? fakeJoker : Find(imageHolders, &Imageholder::images, tile.Color, tile.Index);
}

}    // namespace Tessaro
