/*
 * Changes an image's sprite at a fixed interval while the component is enabled, from the first
 * sprite again after each enabling.
 */
#include "shell/ui/SimpleImageIterator.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void SimpleImageIterator::Describe(engine::Fields& fields) {
    fields.Link("image", image);
    fields.Value("durationBetween", durationBetween, engine::Need::Optional);
    fields.Value("sprites", sprites);
}

engine::Routine SimpleImageIterator::Iterate() {
    // Without sprites the routine ends before the remainder could divide by zero.
    for (std::size_t next = 0; !sprites.empty(); next = (next + 1) % sprites.size()) {
        // The wait comes first, so the image's own sprite is seen for one interval.
        co_await engine::Seconds{durationBetween};
        image->SetSprite(sprites[next]);
    }
}

}    // namespace Tessaro
