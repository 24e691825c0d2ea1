#pragma once
#include "engine/render/sprite.h"
#include "shell/ui/ImageCacheLoader.h"

namespace Tessaro {

// Shows the picture of an address once it is there, and until then what it was built with.
class RemoteImage : public engine::Component {
public:
    void SetImageUrl(std::string imageUrl);                           // while it is hidden this waits until it is shown
    virtual void SetImageUrlWithIndex(std::string url, int index);    // for a row: the old picture stays meanwhile
    virtual void ResetTexture() = 0;
    virtual void SetDefaultPicture(const engine::SpritePtr& sprite) = 0;    // in place of what it was built with

    void OnEnabled() override { SetImageUrl(_currentUrl); }
    void OnDestroyed() override { Leave(); }

protected:
    virtual void SetTexture(const TexturePtr& texture) = 0;
    virtual void SetTextureWithIndex(const TexturePtr& texture, int index) = 0;

private:
    static ImageCacheLoader* FindLoader();
    void Load(const std::string& url, ImageCacheLoader::OnTexture show);
    void Leave();    // releases the picture, and withdraws a request

    inline static engine::Ref<ImageCacheLoader> _imageCacheLoader;
    std::string _currentUrl;
    engine::RoutineId _loadImageRoutine;
    std::shared_ptr<void> _reference;    // releases the cached picture when reset
};

}    // namespace Tessaro
