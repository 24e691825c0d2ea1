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

// Knows what tiles look like.
class TileSpriteHolder : public engine::Component {
public:
    engine::SpritePtr GetSprite(const Tile& tile) const;
    engine::SpritePtr GetOpenNumberSprite(int number) const;    // in red
    const engine::SpritePtr& TileBackFace() const { return backFace; }

    void Describe(engine::Fields& fields) override;

private:
    engine::SpritePtr Find(TileColor color, int number) const;

    std::vector<SpriteHolder> spriteHolders;
    engine::SpritePtr backFace, fakeJoker;
};

}  // namespace Tessaro
