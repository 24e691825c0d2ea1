#pragma once
#include "engine/input/pointer.h"
#include "engine/render/sprite_renderer.h"
#include "shell/screens/NodeView.h"

namespace Tessaro {

// The handle on the last tile of a set.
class TileViewPick : public NodeView, public engine::PointerEnterHandler, public engine::PointerExitHandler {
public:
    void Initialize() override;
    void SetShow(bool show);
    bool IsOnPick() const { return _isOnPick; }    // the pointer is
    engine::SpriteRenderer& Renderer() const { return *spRenderer; }

    void OnPointerEnter(const engine::PointerEvent&) override { _isOnPick = true; }
    void OnPointerExit(const engine::PointerEvent&) override { _isOnPick = false; }
    void Describe(engine::Fields& fields) override;

private:
    std::shared_ptr<const engine::Texture> cursor;
    engine::Ref<engine::SpriteRenderer> spRenderer;
    bool _isOnPick = false;
};

}    // namespace Tessaro
