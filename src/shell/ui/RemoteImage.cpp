/*
 * Fetches a picture by its address through the shared image cache and leaves the drawing to the
 * derived class. Load notes the address, asks the loader, and lets an answer through just while
 * that address is still the wanted one. The reference kept with a shown picture gives it back to
 * the cache when it is replaced or reset.
 */
#include "shell/ui/RemoteImage.h"

#include "engine/scene/scenes.h"

namespace Tessaro {

ImageCacheLoader* RemoteImage::FindLoader() {
    if (!_imageCacheLoader) _imageCacheLoader = engine::scenes.First<ImageCacheLoader>();
    return _imageCacheLoader.Get();
}

void RemoteImage::SetImageUrl(std::string imageUrl) {
    if (!GetNode().IsActiveInScene()) {
        _currentUrl = std::move(imageUrl);
        return;
    }
    ResetTexture();
    Load(imageUrl, [this](const TexturePtr& texture) { SetTexture(texture); });
}

void RemoteImage::SetImageUrlWithIndex(std::string url, int index) {
    if (url.empty()) ResetTexture();
    Load(url, [this, index](const TexturePtr& texture) { SetTextureWithIndex(texture, index); });
}

void RemoteImage::Load(const std::string& url, ImageCacheLoader::OnTexture show) {
    _currentUrl = url;
    ImageCacheLoader* loader = FindLoader();
    // With nothing to wait for, the pending request is withdrawn and the held picture given back.
    if (url.empty() || !loader) return Leave();

    const engine::RoutineId before = std::exchange(_loadImageRoutine, {});
    const engine::Ref<RemoteImage> self = this;
    const auto onSuccess = [self, url, show = std::move(show)](const TexturePtr& texture) {
        const auto giveBack = [loader = _imageCacheLoader, url](void*) {
            if (loader) loader->RemoveImage(url);
        };
        // A shared_ptr runs its deleter even for a null pointer. As it is made before the check
        // below, an answer that comes too late still gives its picture back on return.
        std::shared_ptr<void> reference(nullptr, giveBack);
        if (!self || self->_currentUrl != url) return;
        self->_reference = std::move(reference);
        show(texture);
    };
    const auto onFailure = [self, url] {
        if (!self || self->_currentUrl != url) return;
        self->_reference.reset();
        self->ResetTexture();
    };
    _loadImageRoutine = loader->GetTextureForUrl(url, onSuccess, onFailure);
    StopRoutine(before);    // after the new request, as both may share a download
}

void RemoteImage::Leave() {
    StopRoutine(std::exchange(_loadImageRoutine, {}));
    _reference.reset();
}

}    // namespace Tessaro
