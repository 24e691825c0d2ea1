#pragma once
#include "engine/scene/node.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

// Base of views that are things on the table: tiles, racks, seats. The view generator initialises them.
class NodeView : public BaseView {
public:
    virtual void Initialize() { _isInitialized = true; }    // overrides call it
    bool IsInitialized() const { return _isInitialized; }

    engine::Vec3 LocalPosition() const { return _isInitialized ? GetNode().LocalPosition() : engine::Vec3(); }
    engine::Vec3 LocalScale() const { return _isInitialized ? GetNode().LocalScale() : engine::Vec3(); }
    engine::Quaternion Rotation() const { return GetNode().Rotation(); }    // in the world
    void SetLocalPosition(engine::Vec3 value) { GetNode().SetLocalPosition(value); }
    void SetLocalScale(engine::Vec3 value) { GetNode().SetLocalScale(value); }
    void SetRotation(const engine::Quaternion& value) { GetNode().SetRotation(value); }
    engine::Node& Transform() const { return GetNode(); }

private:
    bool _isInitialized = false;
};

}    // namespace Tessaro
