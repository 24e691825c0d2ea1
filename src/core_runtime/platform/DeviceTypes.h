#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/enum_names.h"

namespace Vantor::Core::Platform {

namespace PackageInfo {
inline constexpr const char *PackageName = "Vantor.Core.Platform", *PackageVersion = "2023.3.2";
}

namespace DeviceInfoConstants {
inline constexpr const char *UnknownValue = "Unknown", *ZeroedIDFA = "00000000-0000-0000-0000-000000000000";
}

// How a controller was found.
namespace DeviceInfoApiMethod {
inline constexpr const char *PlatformInputSystem = "platform-inputsystem",
                            *PlatformLegacyInputManager = "platform-legacy", *NativeWMI = "native-wmi",
                            *Other = "other";
}

// NoValue: the provider can't tell.
enum class FormFactor { Unknown, Tablet, Phone, Desktop, NoValue };
enum class Platform { iOS, Android, Amazon, Windows, macOS, Web, Editor, Unknown, NoValue };
enum class TriState { False, True, Unknown };
enum class PowerMode { NoValue = -1, Unknown, PowerSaver, Balanced, HighPerformance };
enum class BatteryChargingStatus { NoValue = -1, Unknown, Charging, Discharging };
enum class GPUArchitecture {
    NoValue = -1,
    Unknown,
    CGA,
    EGA,
    VGA,
    SVGA,
    MDA,
    HGC,
    MCGA,
    A8514,
    XGA,
    LinearFrameBuffer,
    PC98
};
enum class GPUMemoryType {
    NoValue = -1,
    Unknown,
    VRAM,
    DRAM,
    SRAM,
    WRAM,
    EDORAM,
    BurstSynchronousDRAM,
    PipelinedBurstSRAM,
    CDRAM,
    RAM3D,
    SDRAM,
    SGRAM
};
enum class MemoryType {
    Unknown,
    Other,
    DRAM,
    SynchronousDRAM,
    CacheDRAM,
    EDO,
    EDRAM,
    VRAM,
    SRAM,
    RAM,
    ROM,
    Flash,
    EEPROM,
    FEPROM,
    EPROM,
    CDRAM,
    RAM3D,
    SDRAM,
    SGRAM,
    RDRAM,
    DDR,
    DDR2,
    DDR2FBDIMM,
    DDR3 = 24,
    FBD2,
    DDR4
};
enum class ThermalState {
    Unknown = -200,
    Other = -100,
    NoValue = -1,
    AndroidNone = 101,
    AndroidLight = 201,
    AndroidModerate = 301,
    AndroidSevere = 601,
    AndroidCritical = 800,
    AndroidEmergency = 901,
    AndroidShutdown = 1001,
    iOSNominal = 102,
    iOSFair = 202,
    iOSSerious = 602,
    iOSCritical = 802,
    MacOSNominal = 103,
    MacOSFair = 203,
    MacOSSerious = 603,
    MacOSCritical = 803,
    WindowsSafe = 104,
    WindowsWarning = 404,
    WindowsCritical = 804,
    WindowsNonRecoverable = 1004
};
enum class DeviceControllerType { Unknown, Touch, Mouse, Keyboard, GameController };
enum class MemoryUtilizationCounters {    // flags
    None = 0,
    All = -1,
    VideoUsedMemory = 2,
    VideoReservedMemory = 4,
    TotalReservedMemory = 8,
    TotalUsedMemory = 16,
    ProfilerUsedMemory = 32,
    ProfilerReservedMemory = 64,
    GxfUsedMemory = 128,
    GxfReservedMemory = 256,
    GcUsedMemory = 512,
    GcfReservedMemory = 1024,
    AudioUsedMemory = 2048,
    AudioReservedMemory = 4096,
    SystemUsedMemory = 8192
};

const engine::EnumNames& NamesOf(Platform);
const engine::EnumNames& NamesOf(FormFactor);
const engine::EnumNames& NamesOf(TriState);
const engine::EnumNames& NamesOf(PowerMode);
const engine::EnumNames& NamesOf(BatteryChargingStatus);
const engine::EnumNames& NamesOf(GPUArchitecture);
const engine::EnumNames& NamesOf(GPUMemoryType);
const engine::EnumNames& NamesOf(MemoryType);
const engine::EnumNames& NamesOf(ThermalState);
const engine::EnumNames& NamesOf(DeviceControllerType);
const engine::EnumNames& NamesOf(MemoryUtilizationCounters);

struct Rect {
    float X = 0, Y = 0, Width = 0, Height = 0;
    friend bool operator==(const Rect&, const Rect&) = default;
};

struct Size {
    float Width = 0, Height = 0;
    friend bool operator==(const Size&, const Size&) = default;
};

struct Version {
    int Major = 0, Minor = 0, Build = -1, Revision = -1;    // -1: missing

    static std::optional<Version> Parse(std::string_view text);    // "13.0", two to four numbers
    std::string ToString() const;
    friend auto operator<=>(const Version&, const Version&) = default;
};

struct PhysicalMemoryInfo {
    std::string RamManufacturerName, RamName;
    MemoryType RamType = MemoryType::Unknown;
    std::int64_t RamSize = 0, RamSpeed = 0;
};

struct DeviceStorageInfo {
    std::string RemainingSizeInBytes, TotalSizeInBytes;    // as the platform writes them
    bool IsExternalStorage = false;
};

struct DeviceControllerInfo {
    Core::Platform::DeviceControllerType DeviceControllerType{};
    std::string DeviceControllerName, ApiMethod;
};

struct MemoryUtilizationInfo {    // in MiB
    std::int64_t VideoUsedMemory = 0, VideoReservedMemory = 0, TotalUsedMemory = 0, TotalReservedMemory = 0,
                 SystemUsedMemory = 0, ProfilerUsedMemory = 0, ProfilerReservedMemory = 0;
    std::string PerformanceProfile = DeviceInfoConstants::UnknownValue;
    std::int64_t GfxUsedMemory = 0, GfxReservedMemory = 0, GCUsedMemory = 0, GCReservedMemory = 0, AudioUsedMemory = 0,
                 AudioReservedMemory = 0;
};

}    // namespace Vantor::Core::Platform
