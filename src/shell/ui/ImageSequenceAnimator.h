#pragma once
#include <vector>

#include "engine/ui/image.h"

namespace Tessaro {

// Plays pictures one after another, for ever, on the image of its node.
class ImageSequenceAnimator : public engine::Component {
public:
    void OnUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::SpritePtr> sprites;
    float fps = 1.f / 60;    // seconds that each picture stays, in spite of its name
    float _currentDeltaTime = 0;
    int _index = 0;
};

}    // namespace Tessaro
