#pragma once
#include <optional>

#include "engine/render/sprite_renderer.h"
#include "shell/ui/RemoteImage.h"

namespace Tessaro {

// A picture from the network on the table.
class RemoteSpriteImage : public RemoteImage {
public:
    void SetSortingLayerId(int sortingLayerId);
    void ResetTexture() override;
    void SetDefaultPicture(const engine::SpritePtr& sprite) override { KeepOriginal().sprite = sprite; }

    void Describe(engine::Fields& fields) override;
    void OnCreated() override { KeepOriginal(); }

protected:
    void SetTexture(const TexturePtr& texture) override;
    void SetTextureWithIndex(const TexturePtr& texture, int) override { SetTexture(texture); }

private:
    struct Original {
        engine::Vec3 scale;
        engine::SpritePtr sprite;
    };
    Original& KeepOriginal();

    engine::Vec2 referenceSpriteSize{212, 212};    // pixels of a picture that is shown at the node's own scale
    engine::Ref<engine::SpriteRenderer> spriteRenderer;
    std::optional<Original> _original;
};

}    // namespace Tessaro
