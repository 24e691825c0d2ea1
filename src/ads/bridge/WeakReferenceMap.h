#pragma once
#include <cstdint>
#include <map>
#include <memory>

#include "ads/bridge/NativeHandle.h"

namespace Vantor::Ads::Engine {

// Finds the object that a native message names. It keeps none of them alive.
template <class T> class WeakReferenceMap {
public:
    void Add(const NativeHandle& key, const std::shared_ptr<T>& object) {
        if (key != NativeHandle::Zero) _objects[key.hash] = object;
    }
    std::shared_ptr<T> Get(const NativeHandle& key) const {
        const auto found = _objects.find(key.hash);
        return found == _objects.end() ? nullptr : found->second.lock();
    }
    void Remove(const NativeHandle& key) { _objects.erase(key.hash); }
    bool ContainsKey(const NativeHandle& key) const { return _objects.contains(key.hash); }

private:
    std::map<std::int32_t, std::weak_ptr<T>> _objects;
};

}    // namespace Vantor::Ads::Engine
