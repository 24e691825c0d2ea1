#pragma once
#include <functional>
#include <map>
#include <mutex>
#include <vector>

namespace Vantor::Core::Util {

// Caches what its loader returns, for the first Capacity keys. Thread-safe. The loader must not use the same cache.
template <class K, class V> class AutoCache {
public:
    const std::size_t Capacity;

    AutoCache(std::function<V(const K&)> lazyLoadFunc, std::size_t capacity)
        : Capacity(capacity), _lazyLoadFunc(std::move(lazyLoadFunc)) {}

    V GetOrCache(const K& key) {
        std::lock_guard lock(_mutex);
        if (const auto found = _cache.find(key); found != _cache.end()) return found->second;
        V value = _lazyLoadFunc(key);
        if (_cache.size() < Capacity) _cache.emplace(key, value);
        return value;
    }
    V operator[](const K& key) { return GetOrCache(key); }

    std::vector<K> Keys() const {
        return Collect<K>([](const auto& entry) { return entry.first; });
    }
    std::vector<V> Values() const {
        return Collect<V>([](const auto& entry) { return entry.second; });
    }
    void Flush() {
        std::lock_guard lock(_mutex);
        _cache.clear();
    }

private:
    template <class Part, class Take> std::vector<Part> Collect(Take take) const {
        std::lock_guard lock(_mutex);
        std::vector<Part> parts;
        for (const auto& entry : _cache) parts.push_back(take(entry));
        return parts;
    }

    const std::function<V(const K&)> _lazyLoadFunc;
    mutable std::mutex _mutex;
    std::map<K, V> _cache;
};

}    // namespace Vantor::Core::Util
