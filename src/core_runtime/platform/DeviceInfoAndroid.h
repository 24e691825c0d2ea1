#pragma once
#include <memory>

#include "core_runtime/platform/DeviceInfoPlatformCommon.h"

namespace Vantor::Core::Platform {

// Asks the phone's own classes. Where those fail, an answer throws.
class DeviceInfoAndroid : public DeviceInfoPlatformCommon {
public:
    void Initialize() override;    // begins to ask for the advertising id

    std::string PersistentDataPath() const override;
    TriState AreRemoteNotificationsEnabled() const override;
    TriState AreNotificationsDisplayed() const override;
    std::string CarrierName() const override;
    std::string ConnectionType() const override;
    TriState IsAdTrackingEnabled() const override;
    std::string LocaleCode() const override;
    std::string PreferredLanguage() const override { return LocaleCode(); }
    std::string TimeZone() const override;
    Core::Platform::FormFactor FormFactor() const override;
    Util::ClientId ClientId() const override;
    std::string OperatingSystem() const override;
    std::optional<Version> OperatingSystemVersion() const override;    // of "Android OS 13"
    Core::Platform::Platform Platform() const override;
    std::string Manufacturer() const override;
    std::string DeviceModel() const override;
    std::string DeviceName() const override;
    double DeviceMemoryMB() const override;
    double CurrentMemoryMB() const override;
    double RemainingMemoryMB() const override;
    std::vector<std::string> AudioDevices() const override;
    std::string AudioPrimaryInputDevice() const override;
    std::string AudioPrimaryOutputDevice() const override;
    std::string AudioPrimaryOutputChannels() const override;
    std::string CPUManufacturerName() const override;
    std::string CPUArchitectureName() const override;
    std::string CPUProcessorName() const override;
    std::int32_t CPUMaxClockSpeedInMhz() const override;
    std::int32_t CPUNumberOfLogicalCores() const override;
    std::int32_t DeviceBatteryLevelPercentage() const override;
    PowerMode DevicePowerMode() const override;
    BatteryChargingStatus DeviceBatteryChargingStatus() const override;
    std::int32_t DisplayCount() const override;
    Size MainDisplaySize() const override;
    Rect MainDisplayNotchFrame() const override;
    std::int32_t ScreenHeight() const override;
    std::int32_t ScreenWidth() const override;
    double ScreenDpi() const override;
    float TemperatureInCelsius() const override;
    Core::Platform::ThermalState ThermalState() const override;
    std::vector<DeviceStorageInfo> DeviceStorageInfos() const override;
    std::string AndroidId() const override;
    std::string GoogleAdvertisingId() const override;
    std::string GoogleAppSetId() const override;    // waits for the answer

    static bool IsGooglePlayServicesAvailable();
    static bool IsWritable(const std::string& path);

private:
    struct Advertising;

    bool HasGoogleIds() const;

    std::shared_ptr<Advertising> _advertising;    // shared with the answer that is to come
};

}    // namespace Vantor::Core::Platform
