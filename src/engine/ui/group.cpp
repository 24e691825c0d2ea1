#include "engine/ui/group.h"

#include "engine/scene/fields.h"

namespace engine {

void Group::SetTakesHits(bool value) {
    hits = value;
    drawList.Invalidate();
}

void Group::Describe(Fields& fields) {
    fields.Value("opacity", opacity, Need::Optional);
    fields.Value("hits", hits, Need::Optional);
}

}    // namespace engine
