/*
 * Picks the positioner for a seat and switches off those of the other seats, so that one list of
 * pairs can serve them all.
 */
#include "table/views/TablePositionPointPair.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void TablePositionPointPair::Describe(engine::Fields& fields) {
    fields.Link("Positioner", Positioner);
    fields.Value("TablePosition", TablePosition);
}

engine::Ref<ObjectPositioner> Choose(const std::vector<TablePositionPointPair>& pairs, TablePosition position) {
    engine::Ref<ObjectPositioner> chosen;
    for (const TablePositionPointPair& pair : pairs) {
        if (!pair.Positioner) continue;
        pair.Positioner->SetEnabled(pair.TablePosition == position);
        // With two pairs for one seat both are enabled, and the last is returned.
        if (pair.TablePosition == position) chosen = pair.Positioner;
    }
    return chosen;
}

}    // namespace Tessaro
