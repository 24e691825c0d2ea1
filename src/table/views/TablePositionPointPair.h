#pragma once
#include <vector>

#include "shell/ui/ObjectPositioner.h"
#include "table/views/TableViewInterfaces.h"

namespace Tessaro {

// Marks where something on the table stands for one seat: the positioner's node follows the screen's shape.
struct TablePositionPointPair {
    engine::Ref<ObjectPositioner> Positioner;
    Tessaro::TablePosition TablePosition = Tessaro::TablePosition::Bottom;
    void Describe(engine::Fields& fields);
};

// Enables only that seat's positioner, and returns it; null if there is none.
engine::Ref<ObjectPositioner> Choose(const std::vector<TablePositionPointPair>& pairs, TablePosition position);

}    // namespace Tessaro
