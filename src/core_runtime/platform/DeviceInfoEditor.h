#pragma once
#include "core_runtime/platform/DeviceInfoPlatformCommon.h"

namespace Vantor::Core::Platform {

// The machine that the game is made on, without a phone's classes. It passes for an Android phone.
class DeviceInfoEditor : public DeviceInfoPlatformCommon {
public:
    std::string LocaleCode() const override { return CultureName(); }
    std::string PreferredLanguage() const override { return CultureName(); }
    std::string TimeZone() const override;
    Util::ClientId ClientId() const override { return AndroidClientId(); }
    Core::Platform::Platform Platform() const override { return Platform::Android; }
    std::string CPUProcessorName() const override;
    std::string CPUManufacturerName() const override;
    std::int32_t CPUMaxClockSpeedInMhz() const override;
    std::int32_t CPUNumberOfLogicalCores() const override;
    double DeviceMemoryMB() const override;
    double CurrentMemoryMB() const override;
    double RemainingMemoryMB() const override { return -1; }
    std::int32_t ScreenHeight() const override;
    std::int32_t ScreenWidth() const override;
    double ScreenDpi() const override;
};

}    // namespace Vantor::Core::Platform
