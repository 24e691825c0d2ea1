#pragma once
#include <list>
#include <mutex>
#include <unordered_map>
#include <unordered_set>

#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Core::Tasks {

// An LRU cache that fetches the values it lacks. Made with std::make_shared. Thread-safe.
template <class TKey, class TValue>
class AsyncCacheBase : public std::enable_shared_from_this<AsyncCacheBase<TKey, TValue>> {
public:
    using Keys = std::unordered_set<TKey>;
    using Values = std::unordered_map<TKey, TValue>;
    using Found = Util::Option<TValue>;

    static constexpr int DefaultMax = 1024;

    explicit AsyncCacheBase(int max = DefaultMax) : _max(std::max(max, 0)) {}
    virtual ~AsyncCacheBase() = default;

    virtual int Count() const {
        std::lock_guard lock(_mutex);
        return static_cast<int>(_entries.size());
    }

    // Fetches a value that isn't here. A failed fetch fails only this call.
    virtual engine::Task<Found> Get(const TKey& key) {
        if (const Found known = GetDirect(key); known.IsSet()) return engine::Task<Found>::From(known);
        return QueloExtensions::CallbackOrForwardErrors(
            Fetch(key), [weak = this->weak_from_this(), key](const engine::Task<Found>& fetched) {
                const auto cache = weak.lock();
                const Found& found = fetched.Result();
                if (!cache || found.IsEmpty()) return found;
                std::lock_guard lock(cache->_mutex);
                cache->Store(key, found.Value());
                return Found::Some(cache->_entries.at(key).value);
            });
    }
    virtual engine::Task<Values> Get(const Keys& keys) {
        Values known = GetDirect(keys);
        Keys missing;
        for (const TKey& key : keys)
            if (!known.contains(key)) missing.insert(key);
        if (missing.empty()) return engine::Task<Values>::From(std::move(known));
        return QueloExtensions::CallbackOrForwardErrors(
            Fetch(missing), [weak = this->weak_from_this(), known = std::move(known),
                             missing](const engine::Task<Values>& fetched) mutable {
                const auto cache = weak.lock();
                if (!cache) return known.insert(fetched.Result().begin(), fetched.Result().end()), std::move(known);
                std::lock_guard lock(cache->_mutex);
                cache->StoreAll(fetched.Result());
                for (const TKey& key : missing)
                    if (const auto entry = cache->_entries.find(key); entry != cache->_entries.end())
                        known.emplace(key, entry->second.value);
                return std::move(known);
            });
    }

    virtual Found GetDirect(const TKey& key) {
        std::lock_guard lock(_mutex);
        const auto entry = _entries.find(key);
        if (entry == _entries.end()) return {};
        Touch(entry->second);
        return Found::Some(entry->second.value);
    }
    virtual Values GetDirect(const Keys& keys) {
        Values found;
        for (const TKey& key : keys)
            if (const Found value = GetDirect(key); value.IsSet()) found.emplace(key, value.Value());
        return found;
    }

    // Both store a value only if it is missing here or newer, and return what was stored.
    virtual bool Update(const TKey& key, const TValue& updated) {
        std::lock_guard lock(_mutex);
        return Store(key, updated);
    }
    virtual Keys Update(const Values& updates) {
        std::lock_guard lock(_mutex);
        return StoreAll(updates);
    }

    virtual void Evict(const TKey& key) {
        std::lock_guard lock(_mutex);
        const auto entry = _entries.find(key);
        if (entry == _entries.end()) return;
        _recent.erase(entry->second.place);
        _entries.erase(entry);
    }
    virtual void EvictAll() {
        std::lock_guard lock(_mutex);
        _entries.clear();
        _recent.clear();
    }

protected:
    virtual engine::Task<Found> Fetch(const TKey& key) = 0;
    virtual engine::Task<Values> Fetch(const Keys& keys) = 0;                       // may leave some out
    virtual bool IsNewer(const TValue& original, const TValue& other) const = 0;    // must not call the cache

private:
    struct Entry {
        typename std::list<TKey>::iterator place;
        TValue value;
    };

    // All below run under the lock.

    void Touch(const Entry& entry) { _recent.splice(_recent.begin(), _recent, entry.place); }
    void EvictOldest() {
        _entries.erase(_recent.back());
        _recent.pop_back();
    }

    bool Put(const TKey& key, const TValue& value) {
        if (const auto entry = _entries.find(key); entry != _entries.end()) {
            Touch(entry->second);
            if (!IsNewer(entry->second.value, value)) return false;
            entry->second.value = value;
        } else {
            _recent.push_front(key);
            _entries.emplace(key, Entry{_recent.begin(), value});
        }
        return true;
    }
    bool Store(const TKey& key, const TValue& value) {
        if (!_entries.empty() && _entries.size() >= _max && !_entries.contains(key)) EvictOldest();
        return Put(key, value);
    }
    Keys StoreAll(const Values& updates) {    // a batch stays together, also one larger than the cache
        while (!updates.empty() && !_entries.empty() && _entries.size() + updates.size() > _max) EvictOldest();
        Keys stored;
        for (const auto& [key, value] : updates)
            if (Put(key, value)) stored.insert(key);
        return stored;
    }

    const std::size_t _max;
    mutable std::mutex _mutex;
    std::unordered_map<TKey, Entry> _entries;
    std::list<TKey> _recent;    // the latest first
};

}    // namespace Vantor::Core::Tasks
