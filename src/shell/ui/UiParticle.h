#pragma once
#include "engine/base/event.h"
#include "engine/scene/node.h"
#include "engine/ui/rectangle.h"

namespace Tessaro {

// One small picture that drifts and turns.
class UiParticle : public engine::Component {
public:
    engine::Event<UiParticle&> OnDurationEnded;    // the particle has gone its whole way

    void Initialize() { _rectTm = &engine::Rectangle::Of(GetNode()); }
    engine::Node* Parent() const { return GetNode().Parent(); }
    void SetParent(engine::Node* parent) { GetNode().SetParent(parent); }
    engine::Vec2 Position() const { return _rectTm->AnchoredPosition(); }
    void SetPosition(engine::Vec2 value) { _rectTm->SetAnchoredPosition(value); }
    engine::Vec2 LocalScale() const { return GetNode().LocalScale().XY(); }
    void SetLocalScale(engine::Vec2 value) { GetNode().SetLocalScale(value); }
    float Rotation() const { return _angle; }
    void SetRotation(float degrees);

    void SetDistance(float value) { _distance = value; }
    void SetVelocity(engine::Vec2 unitsPerSecond) { _velocity = unitsPerSecond; }
    void SetAngularVelocity(float degreesPerSecond) { _angularVelocity = degreesPerSecond; }
    void SetSize(float scale) { SetLocalScale({scale, scale}); }
    void SetInitialPosition(engine::Vec2 value);

    void Update(float deltaTime);
    void UpdateState(float distance);    // moves it on by that much at once
    UiParticle& Clone() const;
    void Activate() { GetNode().SetActive(true); }

    void OnUpdate(float seconds) override {
        if (_rectTm) Update(seconds);
    }

private:
    engine::Rectangle* _rectTm = nullptr;
    float _angle = 0;
    engine::Vec2 _velocity;
    float _distance = 0;
    float _angularVelocity = 0;
    engine::Vec2 _initialPosition;
};

}    // namespace Tessaro
