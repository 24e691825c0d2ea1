#pragma once
#include "engine/render/renderer.h"
#include "engine/scene/listeners.h"
#include "shell/screens/NodeView.h"
#include "shell/ui/ScreenHandler.h"

namespace Tessaro {

// Where something stands, and how large, on a screen whose safe area is that high in the world.
struct ScreenPoint {
    float refHeight = 0;
    engine::Vec3 position, scale{1, 1, 1};
    void Describe(engine::Fields& fields);
};

// Places a thing of the table between two points that were set for two heights of the screen, and beyond them.
class ObjectPositioner : public ScreenListener<NodeView, ISafeAreaListener, IScreenSizeListener> {
public:
    using UpdateEvent = engine::Listeners<>;

    // For who lays out a scene: these store its present position and scale.
    void SaveReference();
    void SaveLowest();
    const ScreenPoint& ReferencePointPoint() const { return referencePoint; }
    const ScreenPoint& LowestPointPoint() const { return lowestPoint; }

    UpdateEvent onUpdated;

    void Describe(engine::Fields& fields) override;
    void OnCreated() override { Initialize(); }
    void OnSafeAreaChanged(const engine::Rect& safeArea) override;
    void OnScreenSizeChanged(engine::Vec2 size) override;

private:
    ScreenPoint PointNow() const { return {_screenHeight, LocalPosition(), LocalScale()}; }
    void UpdatePosition();

    engine::Ref<engine::Renderer> objectRenderer;
    ScreenPoint referencePoint, lowestPoint;
    bool referenceSaved = false, lowestSaved = false;
    float _screenHeight = 0;    // of the safe area, in the world
    engine::Rect _safeArea;
};

}    // namespace Tessaro
