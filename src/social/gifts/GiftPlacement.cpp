#include "social/gifts/GiftPlacement.h"

namespace Tessaro {

engine::SpriteRenderer* GiftPlacement::SpriteRenderer() {
    if (!_spriteRenderer) _spriteRenderer = GetNode().Get<engine::SpriteRenderer>();
    return _spriteRenderer->Get();
}

void GiftPlacement::SetGiftIcon(const engine::SpritePtr&, bool isActive) {
    GetNode().SetActive(isActive);
    if (auto* renderer = SpriteRenderer()) renderer->SetColor({1, 1, 1, 1});
}

}    // namespace Tessaro
