#pragma once
#include "engine/render/sprite_renderer.h"
#include "shell/ui/NodePoolableController.h"

namespace Tessaro {

// A gift on its way from seat to seat.
class GiftPoolableItemView : public NodePoolableItem {
public:
    engine::SpriteRenderer& SpriteRenderer() {
        if (!_spriteRenderer) _spriteRenderer = GetNode().Get<engine::SpriteRenderer>();
        return *_spriteRenderer;
    }
    void ResetSprite() { SpriteRenderer().SetColor({1, 1, 1, 1}); }

private:
    engine::Ref<engine::SpriteRenderer> _spriteRenderer;
};

}    // namespace Tessaro
