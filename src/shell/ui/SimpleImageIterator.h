#pragma once
#include <vector>

#include "engine/ui/image.h"

namespace Tessaro {

// Shows pictures in turn, each after a while.
class SimpleImageIterator : public engine::Component {
public:
    void OnEnabled() override { StartRoutine(Iterate()); }
    void OnDisabled() override { StopRoutines(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine Iterate();

    engine::Ref<engine::Image> image;
    float durationBetween = 0.1f;    // seconds
    std::vector<engine::SpritePtr> sprites;
};

}    // namespace Tessaro
