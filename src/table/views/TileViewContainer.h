#pragma once
#include "shell/screens/NodeView.h"
#include "table/views/ITileInputListener.h"

namespace Tessaro {

// Base of what holds tiles: racks, stacks and the pile. The tiles are no part of it: they lie beside it in the table's
// layout, so that they can go from one to the other. One that is let go finds the container below by a collider on the
// physics layer "TileViewContainer" or "TrumpTile".
class TileViewContainer : public NodeView, public ITileInputListener {
protected:
    engine::Vec3 ToLayout(engine::Vec3 world) const;    // where its own and the tiles' local positions count
};

}    // namespace Tessaro
