#pragma once
#include "core_runtime/platform/DeviceInfoBase.h"

namespace Vantor::Core::Platform {

// What the engine itself can tell. The screen's values are for the main thread.
class DeviceInfoPlatformCommon : public DeviceInfoBase {
public:
    std::string PersistentDataPath() const override;
    std::string DeviceUniqueIdentifier() const override;    // the same in every run
    std::string UserAgent() const override;
    std::string GPUManufacturer() const override;
    std::string GPUName() const override;
    std::int32_t GPUMemorySize() const override;
    std::string GraphicsApiName() const override;
    std::string GraphicsApiVersion() const override;
    std::string GraphicsApiFeatureLevel() const override;
    std::int32_t DeviceBatteryLevelPercentage() const override;
    BatteryChargingStatus DeviceBatteryChargingStatus() const override;
    std::int32_t DisplayCount() const override;
    Size VirtualScreenSize() const override { return MainDisplaySize(); }
    Size MainDisplaySize() const override;
    Size MainDisplayPhysicalSize() const override;
    Rect MainDisplayNotchFrame() const override;
    float MainDisplayDpi() const override;
    std::int32_t MainDisplayRefreshRate() const override;
    std::vector<DeviceControllerInfo> DeviceControllerInfos() const override;
    Core::Platform::MemoryUtilizationInfo GetMemoryUtilizationInfo(MemoryUtilizationCounters counters) const override;

private:
    static constexpr const char* deviceIdKey = "Vantor_Core_PlatformUtil_DeviceInfo_DeviceUniqueIdentifierKey";
};

}    // namespace Vantor::Core::Platform
