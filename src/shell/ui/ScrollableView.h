#pragma once
#include "engine/scene/node.h"
#include "engine/ui/rectangle.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

// An item of a RadialScrollView.
class ScrollableView : public BaseView {
public:
    virtual void Initialize() {}    // before it is shown for the first time, and whenever its scroller says

    engine::Vec2 Position() const { return Area().AnchoredPosition(); }
    void SetPosition(engine::Vec2 position) { Area().SetAnchoredPosition(position); }
    engine::Vec2 Scale() const { return GetNode().LocalScale().XY(); }
    void SetScale(engine::Vec2 scale) { GetNode().SetLocalScale({scale, 1}); }
    void HighlightEnabled(bool highlighted) {    // in front of the others, or behind them
        if (highlighted) GetNode().MoveLast();
        else GetNode().MoveFirst();
    }

private:
    engine::Rectangle& Area() const { return engine::Rectangle::Of(GetNode()); }
};

}    // namespace Tessaro
