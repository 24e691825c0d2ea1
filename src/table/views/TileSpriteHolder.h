#pragma once
#include <vector>

#include "engine/render/sprite.h"
#include "engine/scene/component.h"
#include "table/rules/Tile.h"

namespace Tessaro {

// The faces of one colour, from 1 to 13.
struct SpriteHolder {
    TileColor color = TileColor::None;
    std::vector<engine::SpritePtr> sprites;
    void Describe(engine::Fields& fields);
};
struct Imageholder {
    TileColor color = TileColor::None;
    std::vector<engine::SpritePtr> images;
    void Describe(engine::Fields& fields);
};

// Knows what tiles look like.
class TileSpriteHolder : public engine::Component {
public:
    engine::SpritePtr GetSprite(const Tile& tile) const;
    engine::SpritePtr GetOpenNumberSprite(int number) const;    // in red
    const engine::SpritePtr& TileBackFace() const { return backFace; }

    void Describe(engine::Fields& fields) override;

private:
    std::vector<SpriteHolder> spriteHolders;
    engine::SpritePtr backFace, fakeJoker;
};

// The same for pictures of the interface, where they differ.
class TileImageHolder : public engine::Component {
public:
    engine::SpritePtr GetImage(const Tile& tile) const;
    void Describe(engine::Fields& fields) override;

private:
    std::vector<Imageholder> imageHolders;
    engine::SpritePtr fakeJoker;
};

}    // namespace Tessaro
