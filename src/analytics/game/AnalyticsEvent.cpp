/*
 * Puts an event into one line of text, each field behind a short label, the value last.
 */
#include "analytics/game/AnalyticsEvent.h"

#include "engine/base/format.h"

namespace Tessaro {

std::string AnalyticsEvent::ToString() const {
    return engine::Format("Counter:{0}, K:{1}, P:{2}, C:{3}, F:{4}, G:{5}, A:{6}, V:{7}", Counter, Kingdom, Phylum,
                          Class, Family, Genus, Attribute, Value);
}

}    // namespace Tessaro
