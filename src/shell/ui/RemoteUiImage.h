#pragma once
#include <optional>

#include "engine/ui/raw_image.h"
#include "shell/ui/RemoteImage.h"

namespace Tessaro {

// A picture from the network in a screen.
class RemoteUiImage : public RemoteImage {
public:
    void SetImageUrlWithIndex(std::string url, int index) override;
    void ResetTexture() override;
    void SetDefaultPicture(const engine::SpritePtr& sprite) override { _originalTexture = sprite->GetTexture(); }

    void Describe(engine::Fields& fields) override;
    void OnCreated() override { KeepOriginal(); }

protected:
    void SetTexture(const TexturePtr& texture) override;
    void SetTextureWithIndex(const TexturePtr& texture, int index) override;

private:
    void KeepOriginal();    // a row may be filled before it is shown

    engine::Ref<engine::RawImage> image;
    int _index = -999;    // of the row that it stands for now
    std::optional<TexturePtr> _originalTexture;
};

}    // namespace Tessaro
