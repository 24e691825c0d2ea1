#include "table/register.h"

#include "table/views/TileSpriteHolder.h"
#include "table/views/TileView.h"
#include "table/views/TileViewPick.h"

namespace Tessaro {

void RegisterTable(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<BasicTileView>("BasicTileView");
    catalogue.Add<TileSpriteHolder>("TileSpriteHolder");
    catalogue.Add<TileViewPick>("TileViewPick");
}

}  // namespace Tessaro
