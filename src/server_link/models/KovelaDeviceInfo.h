/*
 * Wraps a device info source and overrides the answers that the game servers get in a form of
 * their own; what isn't overridden comes from the base class.
 */
#pragma once
#include <memory>
#include <string>

#include "core_runtime/platform/DeviceInfo.h"
#include "core_runtime/platform/DeviceInfoWrapper.h"
#include "server_link/models/DeviceType.h"

namespace Tessaro {

// The device as the game describes it to its servers. Thread-safe.
class KovelaDeviceInfo : public Vantor::Core::Platform::DeviceInfoWrapper {
public:
    // Without an argument it builds its own caching source; passing one in replaces that.
    explicit KovelaDeviceInfo(
        std::shared_ptr<DeviceInfoBase> deviceInfo = Vantor::Core::Platform::DeviceInfoBuilder().BuildCaching())
        : DeviceInfoWrapper(std::move(deviceInfo)) {}

    std::string ConnectionType() const override;
    std::string LocaleCode() const override;    // "tr" or "en"
    std::string DeviceUniqueIdentifier() const override { return AndroidId(); }
    std::string UserAgent() const override { return {}; }
    // The counters asked for are ignored: the base class is always asked for All.
    Vantor::Core::Platform::MemoryUtilizationInfo GetMemoryUtilizationInfo(
        Vantor::Core::Platform::MemoryUtilizationCounters) const override {
        return DeviceInfoWrapper::GetMemoryUtilizationInfo(Vantor::Core::Platform::MemoryUtilizationCounters::All);
    }

    int MajorOsVersion() const;    // 0 when it isn't known
    // The method hides the enum's name inside the class, hence the qualified return type.
    Tessaro::DeviceType DeviceType() const { return Tessaro::DeviceType::Android; }
    bool IsIpad() const { return DeviceModel().find("iPad") != std::string::npos; }
    std::string ToString() const;
};

}    // namespace Tessaro
