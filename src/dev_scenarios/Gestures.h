#pragma once
#include "table/rules/Index2D.h"

namespace Tessaro {
class GameContext;
}

namespace dev_scenarios {

// The finger takes a tile from wherever it lies on the screen, over the next frames. Nothing happens when no tile with
// that id can be taken.
void DragToRack(const Tessaro::GameContext& table, int tileId, Tessaro::Index2D cell);
void DragToOwnStack(const Tessaro::GameContext& table, int tileId);
void DragToPile(int tileId);

// DragToRack in two halves: the finger stays down in between.
void PressTile(int tileId);
void CarryToRack(const Tessaro::GameContext& table, Tessaro::Index2D cell);

}    // namespace dev_scenarios
