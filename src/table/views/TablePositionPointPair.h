#pragma once
#include <vector>

#include "shell/ui/ObjectPositioner.h"
#include "table/views/TableViewInterfaces.h"

namespace Tessaro {

// Where a thing of the table stands for a seat: a node of its view that follows the screen, and that it takes the place
// of.
struct TablePositionPointPair {
    engine::Ref<ObjectPositioner> Positioner;
    Tessaro::TablePosition TablePosition = Tessaro::TablePosition::Bottom;
    void Describe(engine::Fields& fields);
};

// Lets only the seat's own follow the screen, and returns it; none when there is none.
engine::Ref<ObjectPositioner> Choose(const std::vector<TablePositionPointPair>& pairs, TablePosition position);

}    // namespace Tessaro
