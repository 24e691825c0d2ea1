#include "table/views/UITile.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void UITile::Describe(engine::Fields& fields) {
    fields.Link("spriteHolder", spriteHolder);
    fields.Link("tileImage", tileImage);
}

void UITile::SetTile(const TilePtr& value) {
    tile = value;
    tileImage->SetSprite(spriteHolder->GetSprite(*tile));
}

}    // namespace Tessaro
