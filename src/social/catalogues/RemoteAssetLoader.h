#pragma once
#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/assets/assets.h"

namespace Tessaro {

// One asset of the remote catalogue, loaded at its first use. Callers share the load; one that failed is tried again.
template <class T> class RemoteAssetLoader {
public:
    using Asset = std::shared_ptr<const T>;

    explicit RemoteAssetLoader(std::string assetKey) : _assetKey(std::move(assetKey)) {}

    engine::Task<> Initialize() { return Load(); }
    engine::Task<Asset> GetAsset() { return OrNone(Load()); }    // null when it can't be loaded
    void Dispose() { _load.reset(); }

private:
    engine::Task<Asset> Load() {
        if (!_load || _load->Status() == engine::TaskStatus::Failed) _load = engine::LoadAsset<T>(_assetKey);
        return *_load;
    }
    static engine::Task<Asset> OrNone(engine::Task<Asset> load) {
        try {
            co_return co_await load;
        } catch (const std::exception&) { co_return nullptr; }    // the engine has logged why
    }

    std::string _assetKey;
    std::optional<engine::Task<Asset>> _load;    // holds the asset
};

}    // namespace Tessaro
