/*
 * Steps through a list of sprites by accumulated time, so the picture shown depends on the seconds
 * passed and not on the frame rate.
 */
#include "shell/ui/ImageSequenceAnimator.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void ImageSequenceAnimator::Describe(engine::Fields& fields) {
    fields.Value("sprites", sprites, engine::Need::Optional);
    fields.Value("fps", fps, engine::Need::Optional);
}

void ImageSequenceAnimator::OnUpdate(float seconds) {
    auto* image = GetNode().Get<engine::Image>();
    if (sprites.empty() || fps <= 0 || !image) return;
    _currentDeltaTime += seconds;
    const auto steps = static_cast<std::int64_t>(_currentDeltaTime / fps);
    if (steps < 1) return;
    // The remainder is kept: with fps 0.1 and 0.25 s gathered, two steps are taken and 0.05 s
    // stays.
    _currentDeltaTime -= static_cast<float>(steps) * fps;
    _index = static_cast<int>((_index + steps) % static_cast<std::int64_t>(sprites.size()));
    image->SetSprite(sprites[_index]);
}

}    // namespace Tessaro
