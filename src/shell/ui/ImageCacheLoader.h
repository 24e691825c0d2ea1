#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/render/texture.h"
#include "engine/scene/component.h"

namespace Tessaro {

using TexturePtr = std::shared_ptr<const engine::Texture>;

// Fetches pictures from the network, each once, and keeps them while they are in use or there is room. Who gets a
// picture holds one reference to it, and gives it back with RemoveImage.
class ImageCacheLoader : public engine::Component {
public:
    static constexpr std::size_t TextureMemoryCacheLimit = 120;
    using OnTexture = std::function<void(const TexturePtr&)>;
    using OnFailure = std::function<void()>;

    // A cached picture comes within the call. StopRoutine withdraws the request.
    engine::RoutineId GetTextureForUrl(std::string imageUrl, OnTexture onSuccess, OnFailure onFailure);
    engine::RoutineId GetTextureForUrlWithIndex(std::string imageUrl,
                                                std::function<void(const TexturePtr&, int index)> onSuccess,
                                                OnFailure onFailure, int index);

    TexturePtr GetCachedTexture(const std::string& url);    // null when it isn't cached
    void CacheTexture(const std::string& url, const TexturePtr& texture);
    void RemoveImage(const std::string& url);
    void Clear() { _cachedTextures.clear(); }

private:
    struct Download;
    struct Cached {
        TexturePtr texture;
        int references = 0;
    };
    engine::Routine LoadRemoteImage(std::string url, OnTexture onSuccess, OnFailure onFailure);
    std::shared_ptr<Download> Join(const std::string& url);

    std::map<std::string, Cached> _cachedTextures;
    std::map<std::string, std::weak_ptr<Download>> _downloads;
};

}    // namespace Tessaro
