#pragma once
#include <memory>
#include <mutex>

#include "core_runtime/platform/DeviceInfoBase.h"

namespace Vantor::Core::Platform {

// Asks a provider, once for what can't change during a run. Whatever fails or is missing becomes "Unknown", zero or
// nothing. Any thread, as far as the provider allows.
class DeviceInfoCacheDecorator : public DeviceInfoBase {
public:
    explicit DeviceInfoCacheDecorator(std::shared_ptr<DeviceInfoBase> wrappedInstance, bool prePopulateCache = true);
    const std::shared_ptr<DeviceInfoBase>& BaseInstance() const { return _baseInstance; }

    // These fill the cache. Only the screen's values are asked for again.
    void InitCachedValues();
    std::string CachePersistDataPath() { return PersistentDataPath(); }
    std::string CacheDeviceUniqueIdentifier() { return DeviceUniqueIdentifier(); }
    std::int32_t CacheScreenWidth();
    std::int32_t CacheScreenHeight();
    double CacheScreenDPI();

#define MEMBER(Type, Name, Missing, Counts) Type Name() const override;
    DEVICE_INFO_MEMBERS(MEMBER, MEMBER, MEMBER)
#undef MEMBER
    engine::Task<std::int32_t> CPULoadPercentage() const override;
    Core::Platform::MemoryUtilizationInfo GetMemoryUtilizationInfo(MemoryUtilizationCounters counters) const override;

private:
    struct DeviceInfoCache {
#define NO_SLOT(Type, Name, Missing, Counts)
#define SLOT(Type, Name, Missing, Counts) std::optional<Type> Name;
        DEVICE_INFO_MEMBERS(NO_SLOT, SLOT, SLOT)
#undef SLOT
#undef NO_SLOT
    };

    template <class T> using Question = T (DeviceInfoBase::*)() const;
    template <class T, class Counts> std::optional<T> Ask(Question<T> question, Counts counts) const;
    template <class T, class Counts>
    T AskOnce(std::optional<T>& slot, Question<T> question, Counts counts, T missing, bool keepsMissing) const;
    template <class T> void Forget(std::optional<T>& slot) {
        std::lock_guard lock(_mutex);
        slot.reset();
    }

    const std::shared_ptr<DeviceInfoBase> _baseInstance;
    mutable std::mutex _mutex;    // of the cache; not held while the provider works
    mutable DeviceInfoCache _cache;
};

}    // namespace Vantor::Core::Platform
