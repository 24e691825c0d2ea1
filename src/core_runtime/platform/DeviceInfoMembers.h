#pragma once

// What can be asked about the device: type, name, the default for a missing answer, and which answers are valid. The
// cache keeps valid answers for KEPT, the default too for FILLED, and nothing for ASKED.
#define DEVICE_INFO_MEMBERS(ASKED, KEPT, FILLED)                                                        \
    FILLED(std::string, PersistentDataPath, "", Any)                                                    \
    ASKED(TriState, AreRemoteNotificationsEnabled, TriState::Unknown, Any)                              \
    ASKED(TriState, AreNotificationsDisplayed, TriState::Unknown, Any)                                  \
    KEPT(std::string, CarrierName, UnknownValue, Any)                                                   \
    ASKED(std::string, ConnectionType, UnknownValue, NotEmpty)                                          \
    ASKED(TriState, IsAdTrackingEnabled, TriState::Unknown, Any)                                        \
    ASKED(std::string, LocaleCode, UnknownValue, NotEmpty)                                              \
    ASKED(std::string, PreferredLanguage, UnknownValue, NotEmpty)                                       \
    ASKED(std::string, TimeZone, UnknownValue, NotEmpty)                                                \
    KEPT(Core::Platform::FormFactor, FormFactor, FormFactor::Unknown, HasValue)                         \
    KEPT(Util::ClientId, ClientId, Util::ClientId::Unknown, Any)                                        \
    KEPT(std::string, OperatingSystem, UnknownValue, Any)                                               \
    KEPT(Core::Platform::Platform, Platform, Platform::Unknown, HasValue)                               \
    KEPT(std::string, Manufacturer, UnknownValue, Any)                                                  \
    KEPT(std::string, DeviceModel, UnknownValue, Any)                                                   \
    FILLED(std::string, DeviceUniqueIdentifier, UnknownValue, NotEmpty)                                 \
    FILLED(std::string, UserAgent, UnknownValue, NotEmpty)                                              \
    ASKED(std::string, DeviceName, UnknownValue, Any)                                                   \
    KEPT(double, DeviceMemoryMB, 0, RoundedToFloat)                                                     \
    ASKED(double, CurrentMemoryMB, 0, Positive)                                                         \
    ASKED(double, RemainingMemoryMB, 0, Any)                                                            \
    KEPT(std::optional<Version>, OperatingSystemVersion, std::nullopt, Present)                         \
    FILLED(std::string, GPUManufacturer, UnknownValue, NotEmpty)                                        \
    KEPT(Core::Platform::GPUArchitecture, GPUArchitecture, GPUArchitecture::Unknown, HasValue)          \
    FILLED(std::string, GPUName, UnknownValue, NotEmpty)                                                \
    KEPT(std::int32_t, GPUMemorySize, 0, NotNegative)                                                   \
    KEPT(Core::Platform::GPUMemoryType, GPUMemoryType, GPUMemoryType::Unknown, HasValue)                \
    FILLED(std::string, GPUDriverVersion, UnknownValue, NotEmpty)                                       \
    FILLED(std::string, GPUDriverList, UnknownValue, NotEmpty)                                          \
    FILLED(std::string, GraphicsApiName, UnknownValue, NotEmpty)                                        \
    FILLED(std::string, GraphicsApiVersion, UnknownValue, NotEmpty)                                     \
    FILLED(std::string, GraphicsApiFeatureLevel, UnknownValue, NotEmpty)                                \
    ASKED(std::vector<std::string>, AudioDevices, {}, Any)                                              \
    ASKED(std::string, AudioPrimaryInputDevice, UnknownValue, NotBlank)                                 \
    ASKED(std::string, AudioPrimaryOutputDevice, UnknownValue, NotBlank)                                \
    ASKED(std::string, AudioPrimaryOutputChannels, UnknownValue, NotBlank)                              \
    FILLED(std::string, CPUManufacturerName, UnknownValue, NotEmpty)                                    \
    FILLED(std::string, CPUArchitectureName, UnknownValue, NotEmpty)                                    \
    FILLED(std::string, CPUProcessorName, UnknownValue, NotEmpty)                                       \
    KEPT(std::int32_t, CPUMaxClockSpeedInMhz, 0, Positive)                                              \
    KEPT(std::int32_t, CPUNumberOfPhysicalCores, 0, Positive)                                           \
    KEPT(std::int32_t, CPUNumberOfLogicalCores, 0, Positive)                                            \
    ASKED(std::int32_t, DeviceBatteryLevelPercentage, 0, Positive)                                      \
    ASKED(PowerMode, DevicePowerMode, PowerMode::Unknown, HasValue)                                     \
    ASKED(BatteryChargingStatus, DeviceBatteryChargingStatus, BatteryChargingStatus::Unknown, HasValue) \
    ASKED(std::int32_t, DisplayCount, 0, Positive)                                                      \
    ASKED(Size, VirtualScreenSize, {}, Any)                                                             \
    ASKED(Size, MainDisplaySize, {}, Any)                                                               \
    ASKED(Size, MainDisplayPhysicalSize, {}, Any)                                                       \
    ASKED(Rect, MainDisplayNotchFrame, {}, Any)                                                         \
    ASKED(float, MainDisplayDpi, 0, Positive)                                                           \
    ASKED(std::int32_t, MainDisplayRefreshRate, 0, Positive)                                            \
    KEPT(std::int32_t, ScreenHeight, 0, Positive)                                                       \
    KEPT(std::int32_t, ScreenWidth, 0, Positive)                                                        \
    KEPT(double, ScreenDpi, 0, Positive)                                                                \
    FILLED(std::vector<PhysicalMemoryInfo>, PhysicalMemoryInfos, {}, Any)                               \
    ASKED(float, TemperatureInCelsius, 0, Measured)                                                     \
    ASKED(Core::Platform::ThermalState, ThermalState, ThermalState::Unknown, HasValue)                  \
    ASKED(std::vector<DeviceStorageInfo>, DeviceStorageInfos, {}, Any)                                  \
    ASKED(std::vector<DeviceControllerInfo>, DeviceControllerInfos, {}, Any)                            \
    KEPT(std::string, AndroidId, UnknownValue, Any)                                                     \
    ASKED(std::string, GoogleAdvertisingId, UnknownValue, Any)                                          \
    ASKED(std::string, GoogleAppSetId, UnknownValue, Any)

// The members that DeviceInfo and DeviceInformation have, too.
// clang-format off
#define DEVICE_INFO_FACADE(READ) \
    READ(PersistentDataPath) \
    READ(AreNotificationsDisplayed) \
    READ(CarrierName) \
    READ(ConnectionType) \
    READ(IsAdTrackingEnabled) \
    READ(AndroidId) \
    READ(GoogleAdvertisingId) \
    READ(LocaleCode) \
    READ(PreferredLanguage) \
    READ(TimeZone) \
    READ(FormFactor) \
    READ(ClientId) \
    READ(OperatingSystem) \
    READ(OperatingSystemVersion) \
    READ(Platform) \
    READ(Manufacturer) \
    READ(DeviceModel) \
    READ(DeviceUniqueIdentifier) \
    READ(DeviceName) \
    READ(DeviceMemoryMB) \
    READ(CurrentMemoryMB) \
    READ(RemainingMemoryMB) \
    READ(ScreenHeight) \
    READ(ScreenWidth) \
    READ(ScreenDpi)
// clang-format on
