/*
 * Plays one flight as a chain of tweens: the text fades in, travels for a second, then shrinks and
 * fades at once. Afterwards it is hidden and put back for the next flight.
 */
#include "shell/ui/MoveChipAnimation.h"

#include "engine/motion/tween.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void MoveChipAnimation::Describe(engine::Fields& fields) {
    fields.Link("mainObject", mainObject);
    fields.Link("start", start);
}

void MoveChipAnimation::OnCreated() { mainObject->GetNode().SetActive(false); }

void MoveChipAnimation::StartAnimation(const std::string& text, engine::Vec3 endPosition,
                                       std::function<void()> onFinish) {
    engine::Node& object = mainObject->GetNode();
    const engine::Ref<engine::Node> moving = &object;
    mainObject->SetText(text);
    engine::Sequence()
        .Call([moving] {
            // The flight before this one left the node inactive and shrunk, so both are undone
            // first.
            moving->SetActive(true);
            moving->SetLocalScale({1, 1, 1});
        })
        .Append(engine::FadeTo(object, 1, 0.2f))
        .Append(engine::MoveTo(object, endPosition, 1))
        .Append(engine::ScaleTo(object, {}, AnimationTime))
        .Join(engine::FadeTo(object, 0, AnimationTime))
        .With(engine::Easing::Linear)
        .OnDone([moving, start = start, onFinish = std::move(onFinish)] {
            // Hidden and moved back before onFinish, so a callback that starts another flight
            // finds the node at rest.
            moving->SetActive(false);
            if (start) moving->SetPosition(start->Position());
            if (onFinish) onFinish();
        })
        .Start();
}

}    // namespace Tessaro
