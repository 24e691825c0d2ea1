#include "core_runtime/platform/DeviceInfoCacheDecorator.h"

#include "engine/base/text.h"

namespace Vantor::Core::Platform {
namespace {

// Tell which answers are valid; DEVICE_INFO_MEMBERS uses these names.
constexpr auto Any = [](const auto&) { return true; };
constexpr auto Present = [](const auto& answer) { return answer.has_value(); };
constexpr auto HasValue = []<class Enum>(Enum answer) { return answer != Enum::NoValue; };
constexpr auto NotEmpty = [](const std::string& answer) { return !answer.empty(); };
constexpr auto NotBlank = [](const std::string& answer) { return !engine::Trim(answer).empty(); };
constexpr auto Positive = [](auto answer) { return answer > 0; };
constexpr auto NotNegative = [](auto answer) { return answer >= 0; };
constexpr auto Measured = [](float answer) { return answer != -1000; };
constexpr auto RoundedToFloat = [](double& answer) {
    answer = static_cast<float>(answer);
    return answer >= 0;
};

}    // namespace

DeviceInfoCacheDecorator::DeviceInfoCacheDecorator(std::shared_ptr<DeviceInfoBase> wrappedInstance,
                                                   bool prePopulateCache)
    : _baseInstance(std::move(wrappedInstance)) {
    if (prePopulateCache) InitCachedValues();
}

void DeviceInfoCacheDecorator::InitCachedValues() {
    CachePersistDataPath();
    CacheDeviceUniqueIdentifier();
    CacheScreenWidth();
    CacheScreenHeight();
    CacheScreenDPI();
}

std::int32_t DeviceInfoCacheDecorator::CacheScreenWidth() { return Forget(_cache.ScreenWidth), ScreenWidth(); }
std::int32_t DeviceInfoCacheDecorator::CacheScreenHeight() { return Forget(_cache.ScreenHeight), ScreenHeight(); }
double DeviceInfoCacheDecorator::CacheScreenDPI() { return Forget(_cache.ScreenDpi), ScreenDpi(); }

template <class T, class Counts>
std::optional<T> DeviceInfoCacheDecorator::Ask(Question<T> question, Counts counts) const try {
    T answer = (*_baseInstance.*question)();
    return counts(answer) ? std::optional<T>(std::move(answer)) : std::nullopt;
} catch (...) { return {}; }

template <class T, class Counts>
T DeviceInfoCacheDecorator::AskOnce(std::optional<T>& slot, Question<T> question, Counts counts, T missing,
                                    bool keepsMissing) const {
    {
        std::lock_guard lock(_mutex);
        if (slot) return *slot;
    }
    std::optional<T> answer = Ask(question, counts);
    if (!answer && keepsMissing) answer = missing;
    std::lock_guard lock(_mutex);
    if (answer) slot = answer;
    return answer ? *answer : missing;
}

#define ASKED(Type, Name, Missing, Counts) \
    Type DeviceInfoCacheDecorator::Name() const { return Ask(&DeviceInfoBase::Name, Counts).value_or(Type(Missing)); }
#define KEPT(Type, Name, Missing, Counts)                                                                  \
    Type DeviceInfoCacheDecorator::Name() const {                                                          \
        return AskOnce(_cache.Name, &DeviceInfoBase::Name, Counts, Type(Missing), /*keepsMissing=*/false); \
    }
#define FILLED(Type, Name, Missing, Counts)                                                               \
    Type DeviceInfoCacheDecorator::Name() const {                                                         \
        return AskOnce(_cache.Name, &DeviceInfoBase::Name, Counts, Type(Missing), /*keepsMissing=*/true); \
    }
DEVICE_INFO_MEMBERS(ASKED, KEPT, FILLED)

static engine::Task<std::int32_t> AskForLoad(std::shared_ptr<DeviceInfoBase> deviceInfo) try {
    co_return co_await deviceInfo->CPULoadPercentage();
} catch (...) { co_return -1; }

engine::Task<std::int32_t> DeviceInfoCacheDecorator::CPULoadPercentage() const { return AskForLoad(_baseInstance); }

Core::Platform::MemoryUtilizationInfo DeviceInfoCacheDecorator::GetMemoryUtilizationInfo(
    MemoryUtilizationCounters counters) const try {
    return _baseInstance->GetMemoryUtilizationInfo(counters);
} catch (...) { return {}; }

}    // namespace Vantor::Core::Platform
