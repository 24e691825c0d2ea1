/*
 * Draws a downloaded picture through a sprite renderer, at a size that does not depend on its
 * pixels. The node's scale and sprite are kept once, before the first change, and later scales are
 * worked out from the kept one, so that they do not multiply up from picture to picture.
 */
#include "shell/ui/RemoteSpriteImage.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void RemoteSpriteImage::Describe(engine::Fields& fields) {
    fields.Value("referenceSpriteSize", referenceSpriteSize, engine::Need::Optional);
    fields.Link("spriteRenderer", spriteRenderer);
}

RemoteSpriteImage::Original& RemoteSpriteImage::KeepOriginal() {
    if (!_original) _original = {GetNode().LocalScale(), spriteRenderer ? spriteRenderer->GetSprite() : nullptr};
    return *_original;
}

void RemoteSpriteImage::SetSortingLayerId(int sortingLayerId) {
    if (spriteRenderer) spriteRenderer->SetLayer(static_cast<engine::Layer>(sortingLayerId));
}

void RemoteSpriteImage::SetTexture(const TexturePtr& texture) {
    const engine::Vec3 scale = KeepOriginal().scale;
    if (!spriteRenderer) return;
    const engine::Vec2 size = texture->Size();
    // With the default reference of 212, a picture of 424 by 106 pixels gets the factors 0.5 and
    // 2: it is stretched to the reference shape.
    GetNode().SetLocalScale({referenceSpriteSize.x / size.x * scale.x, referenceSpriteSize.y / size.y * scale.y, 0});
    spriteRenderer->SetSprite(engine::Sprite::Whole(texture));
}

void RemoteSpriteImage::ResetTexture() {
    const Original& original = KeepOriginal();
    if (!original.sprite || !spriteRenderer) return;
    GetNode().SetLocalScale(original.scale);
    spriteRenderer->SetSprite(original.sprite);
}

}    // namespace Tessaro
