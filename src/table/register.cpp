#include "table/register.h"

#include "table/views/BasicPlayerRackView.h"
#include "table/views/BasicRemoteRackView.h"
#include "table/views/BasicRemoteStackView.h"
#include "table/views/PoolView.h"
#include "table/views/StackView.h"
#include "table/views/TileSpriteHolder.h"
#include "table/views/TileView.h"
#include "table/views/TileViewPick.h"
#include "table/views/UITile.h"

namespace Tessaro {

void RegisterTable(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<BasicPlayerPoolView>("BasicPlayerPoolView");
    catalogue.Add<BasicPlayerRackView>("BasicPlayerRackView");
    catalogue.Add<BasicPlayerStackView>("BasicPlayerStackView");
    catalogue.Add<BasicRemotePoolView>("BasicRemotePoolView");
    catalogue.Add<BasicRemoteRackView>("BasicRemoteRackView");
    catalogue.Add<BasicRemoteStackView>("BasicRemoteStackView");
    catalogue.Add<BasicTileView>("BasicTileView");
    catalogue.Add<TileImageHolder>("TileImageHolder");
    catalogue.Add<TileSpriteHolder>("TileSpriteHolder");
    catalogue.Add<TileViewPick>("TileViewPick");
    catalogue.Add<UITile>("UITile");
}

}  // namespace Tessaro
