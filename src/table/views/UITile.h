#pragma once
#include "engine/ui/image.h"
#include "table/views/TileSpriteHolder.h"

namespace Tessaro {

// A tile in a popup.
class UITile : public engine::Component {
public:
    void SetTile(const TilePtr& value);
    int TileId() const { return tile->Id; }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<TileSpriteHolder> spriteHolder;
    engine::Ref<engine::Image> tileImage;
    TilePtr tile;
};

}    // namespace Tessaro
