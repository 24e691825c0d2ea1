#pragma once
#include <memory>
#include <optional>
#include <string>

#include "core_runtime/container/Orvik.h"
#include "core_runtime/platform/DeviceInfoBase.h"

namespace Vantor::Core::Platform {

class DeviceInfoBuilder {
public:
    // The platform's provider, which begins to look up what takes time.
    std::shared_ptr<DeviceInfoBase> Build() const;

    // The given provider, or else the platform's, behind a cache.
    std::shared_ptr<DeviceInfoBase> BuildCaching(std::shared_ptr<DeviceInfoBase> baseInstance = {}) const;

    // A provider by its full type name; a DeviceInfoDefault when the program has none of that name.
    static std::shared_ptr<DeviceInfoBase> ReflectPlatformDeviceInfo(const std::string& qualifiedTypeName);
};

// Operations that older callers use. The cache updates itself, and nothing overrides the form factor.
struct DeviceInfoHints {
    static void ClearCache() {}
    static void InitCachedValues() {}
    static std::optional<bool> OverrideIsTablet() { return {}; }
    static void SetOverrideIsTablet(std::optional<bool>) {}
};

// The device information of the whole process. Any thread.
class DeviceInfo : public DeviceInfoHints {
public:
    static constexpr const char *UnknownValue = DeviceInfoConstants::UnknownValue,
                                *ZeroedIDFA = DeviceInfoConstants::ZeroedIDFA;

    static std::shared_ptr<DeviceInfoBase> Instance();    // built when first needed
    static void InitializeWithCustomImplementation(std::shared_ptr<DeviceInfoBase> newValue);
    static void Reset();
    static std::shared_ptr<DeviceInfoBase> CreateDefault() { return DeviceInfoBuilder().BuildCaching(); }

    static auto AreRemoteNotificationsEnabled() { return Instance()->AreRemoteNotificationsEnabled(); }
#define READ(Name) \
    static auto Name() { return Instance()->Name(); }
    DEVICE_INFO_FACADE(READ)
#undef READ
    static std::int32_t CacheScreenHeight() { return ScreenHeight(); }
    static std::int32_t CacheScreenWidth() { return ScreenWidth(); }
    static double CacheScreenDPI() { return ScreenDpi(); }
};

// The device information of one container of the kit.
class DeviceInformation : public DeviceInfoHints {
public:
    explicit DeviceInformation(std::shared_ptr<DeviceInfoBase> deviceInfo) : _deviceInfo(std::move(deviceInfo)) {}
    static std::shared_ptr<DeviceInformation> Get(const Orvik* orvik);    // without a container, of the whole process

    const std::shared_ptr<DeviceInfoBase>& BaseInstance() const { return _deviceInfo; }
    void InitializeWithCustomImplementation(std::shared_ptr<DeviceInfoBase> newValue);    // also for the whole process
    void Reset() { DeviceInfo::Reset(); }

    auto AreRemoteNotificationsEnabled() const { return DeviceInfo::AreRemoteNotificationsEnabled(); }
    auto GoogleAppSetId() const { return Served()->GoogleAppSetId(); }
#define READ(Name) \
    auto Name() const { return Served()->Name(); }
    DEVICE_INFO_FACADE(READ)
#undef READ
    std::int32_t CacheScreenHeight() const { return ScreenHeight(); }
    std::int32_t CacheScreenWidth() const { return ScreenWidth(); }
    double CacheScreenDPI() const { return ScreenDpi(); }

private:
    std::shared_ptr<DeviceInfoBase> Served() const { return _deviceInfo ? _deviceInfo : DeviceInfo::Instance(); }

    std::shared_ptr<DeviceInfoBase> _deviceInfo;
};

// The container and DeviceInfo share one provider.
class OrvikDependencyCorePlatform : public Orvik::Dependency<> {
public:
    void Init(Orvik::Builder& builder) override;
};

}    // namespace Vantor::Core::Platform
