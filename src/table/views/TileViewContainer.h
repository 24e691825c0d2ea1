#pragma once
#include "shell/screens/NodeView.h"
#include "table/views/ITileInputListener.h"

namespace Tessaro {

// Base of what holds tiles: racks, stacks and the pile. A tile that is let go finds it by the collider on the physics layer
// "TileViewContainer" or "TrumpTile", on its node or below.
class TileViewContainer : public NodeView, public ITileInputListener {};

}  // namespace Tessaro
