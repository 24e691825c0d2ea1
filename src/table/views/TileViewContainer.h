#pragma once
#include "shell/screens/NodeView.h"
#include "table/views/ITileInputListener.h"

namespace Tessaro {

// Base of what holds tiles: racks, stacks and the pile. The tiles aren't its children: they lie beside it in the
// table's layout, to move freely between containers. A dropped tile finds the container below by a collider on the
// physics layer "TileViewContainer" or "TrumpTile".
class TileViewContainer : public NodeView, public ITileInputListener {
protected:
    engine::Vec3 ToLayout(engine::Vec3 world) const;    // the space of the tiles' local positions
};

}    // namespace Tessaro
