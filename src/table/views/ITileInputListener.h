#pragma once
#include "engine/base/math.h"

namespace Tessaro {

class TileView;
class TileViewContainer;

// Hears what the player does with a tile. Positions are the pointer's, in the world.
struct ITileInputListener {
    using Vec3 = engine::Vec3;
    virtual ~ITileInputListener() = default;
    virtual void OnTilePointerUp(TileView&, Vec3) {}
    virtual void OnTilePointerDown(TileView&, Vec3) {}
    virtual void OnTileBeginDrag(TileView&, Vec3) {}
    virtual void OnTileDrag(TileView&, Vec3) {}
    virtual void OnTileEndDrag(TileView&, Vec3, TileViewContainer* /*below*/, float /*seconds since the press*/,
                               Vec3 /*of the press*/) {}
    virtual void OnTileLongPress(TileView&) {}
    virtual void OnPointerEnter(TileView&) {}
    virtual void OnPointerExit(TileView&) {}
    virtual void OnTilePicked(TileView&) {}
    virtual void OnDoubleClick(TileView&) {}
    virtual void OnClick(TileView&) {}
};

}    // namespace Tessaro
