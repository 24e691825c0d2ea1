#include "lobby/hud/GainAnimation.h"

#include "engine/scene/node.h"

namespace Tessaro {

GainAnimation::GainAnimation(engine::Ref<engine::Text> gainText)
    : _gainText(std::move(gainText))
    , _initialLocalPosition(_gainText->GetNode().LocalPosition())
    , _initialColor(_gainText->GetColor())
    , _initialParent(_gainText->GetNode().Parent()) {}

GainAnimation::~GainAnimation() {
    if (!_hasStarted || !_gainText) return;
    engine::Node& text = _gainText->GetNode();
    if (!_initialParent) {    // its screen has gone meanwhile
        text.Destroy();
        return;
    }
    _gainText->SetColor(_initialColor);
    text.SetParent(_initialParent.Get());
    text.SetLocalPosition(_initialLocalPosition);
}

void GainAnimation::Run(engine::Node& target, std::function<void()> onDone) {
    constexpr float flightSeconds = 1, fadeSeconds = 0.5f;
    if (!_gainText) return onDone();
    _hasStarted = true;
    engine::Node& text = _gainText->GetNode();
    const engine::Vec3 start = text.Position();
    text.SetParent(&target);
    text.SetPosition(start);
    _tween = engine::Sequence()
                 .Append(engine::MoveLocal(text, engine::Vec3(), flightSeconds))
                 .Append(engine::FadeTo(text, 0, fadeSeconds))
                 .OnDone(std::move(onDone))
                 .Start();
}

}    // namespace Tessaro
