#include "shell/ui/ImageCacheLoader.h"

#include "engine/net/http.h"
#include "engine/render/photo.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

// Ends when nobody waits for it any more.
struct ImageCacheLoader::Download : engine::TaskOwner {
    explicit Download(const std::string& url) : request("GET", url), texture(Fetch(url)) {}
    ~Download() {
        request.Dispose();
        unwanted.Cancel();
    }

    engine::Task<TexturePtr> Fetch(std::string url) {    // null on failure
        constexpr std::size_t megabyte = 1 << 20;
        request.SetLimit(8 * megabyte);
        request.AllowPlainHttp();    // pictures are no secret, and many addresses are old
        co_await request.Send();
        try {
            if (const auto error = request.Error()) throw std::runtime_error(*error);
            const auto unpacked = engine::UnpackPhoto(request.Body(), "picture", unwanted.Token());
            co_return co_await unpacked;
        } catch (const std::exception& error) {
            const std::string withoutToken = url.substr(0, url.find('?'));
            Logger::Error("Error loading texture {0}\n {1}", withoutToken, error.what());
        }
        co_return nullptr;
    }

    engine::HttpRequest request;
    const engine::CancellationSource unwanted;
    const engine::Task<TexturePtr> texture;
};

engine::RoutineId ImageCacheLoader::GetTextureForUrl(std::string imageUrl, OnTexture onSuccess, OnFailure onFailure) {
    return StartRoutine(LoadRemoteImage(std::move(imageUrl), std::move(onSuccess), std::move(onFailure)));
}

engine::RoutineId ImageCacheLoader::GetTextureForUrlWithIndex(std::string imageUrl,
                                                              std::function<void(const TexturePtr&, int)> onSuccess,
                                                              OnFailure onFailure, int index) {
    const auto withIndex = [onSuccess = std::move(onSuccess), index](const TexturePtr& texture) {
        if (onSuccess) onSuccess(texture, index);
    };
    return GetTextureForUrl(std::move(imageUrl), withIndex, std::move(onFailure));
}

engine::Routine ImageCacheLoader::LoadRemoteImage(std::string url, OnTexture onSuccess, OnFailure onFailure) {
    TexturePtr texture = GetCachedTexture(url);
    if (!texture) {
        const std::shared_ptr<Download> download = Join(url);
        co_await download->texture;
        texture = download->texture.Result();
        if (texture) CacheTexture(url, texture);
    }
    if (texture && onSuccess) onSuccess(texture);
    if (!texture && onFailure) onFailure();
}

std::shared_ptr<ImageCacheLoader::Download> ImageCacheLoader::Join(const std::string& url) {
    std::erase_if(_downloads, [](const auto& entry) { return entry.second.expired(); });
    if (const auto found = _downloads.find(url); found != _downloads.end()) return found->second.lock();
    const auto download = std::make_shared<Download>(url);
    _downloads[url] = download;
    return download;
}

TexturePtr ImageCacheLoader::GetCachedTexture(const std::string& url) {
    const auto found = _cachedTextures.find(url);
    if (found == _cachedTextures.end()) return nullptr;
    ++found->second.references;
    return found->second.texture;
}

void ImageCacheLoader::CacheTexture(const std::string& url, const TexturePtr& texture) {
    ++_cachedTextures.try_emplace(url, Cached{texture}).first->second.references;
    for (auto entry = _cachedTextures.end(); entry != _cachedTextures.begin();) {
        if (_cachedTextures.size() <= TextureMemoryCacheLimit) return;
        if ((--entry)->second.references <= 0) entry = _cachedTextures.erase(entry);
    }
}

void ImageCacheLoader::RemoveImage(const std::string& url) {
    const auto found = _cachedTextures.find(url);
    if (found != _cachedTextures.end() && found->second.references > 0) --found->second.references;
}

}    // namespace Tessaro
