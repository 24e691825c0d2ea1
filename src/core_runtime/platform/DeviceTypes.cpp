#include "core_runtime/platform/DeviceTypes.h"

#include "engine/base/number_text.h"
#include "engine/base/text.h"

namespace Vantor::Core::Platform {

const engine::EnumNames& NamesOf(Platform) {
    static const auto names = engine::MakeEnumNames<Platform>({{Platform::iOS, "iOS"},
                                                               {Platform::Android, "Android"},
                                                               {Platform::Amazon, "Amazon"},
                                                               {Platform::Windows, "Windows"},
                                                               {Platform::macOS, "macOS"},
                                                               {Platform::Web, "Web"},
                                                               {Platform::Editor, "Editor"},
                                                               {Platform::Unknown, "Unknown"},
                                                               {Platform::NoValue, "NoValue"}});
    return names;
}

const engine::EnumNames& NamesOf(FormFactor) {
    using enum FormFactor;
    static const auto names = engine::MakeEnumNames<FormFactor>(
        {{Unknown, "Unknown"}, {Tablet, "Tablet"}, {Phone, "Phone"}, {Desktop, "Desktop"}, {NoValue, "NoValue"}});
    return names;
}

const engine::EnumNames& NamesOf(TriState) {
    using enum TriState;
    static const auto names = engine::MakeEnumNames<TriState>({{False, "False"}, {True, "True"}, {Unknown, "Unknown"}});
    return names;
}

const engine::EnumNames& NamesOf(PowerMode) {
    using enum PowerMode;
    static const auto names = engine::MakeEnumNames<PowerMode>({{NoValue, "NoValue"},
                                                                {Unknown, "Unknown"},
                                                                {PowerSaver, "PowerSaver"},
                                                                {Balanced, "Balanced"},
                                                                {HighPerformance, "HighPerformance"}});
    return names;
}

const engine::EnumNames& NamesOf(BatteryChargingStatus) {
    using enum BatteryChargingStatus;
    static const auto names = engine::MakeEnumNames<BatteryChargingStatus>(
        {{NoValue, "NoValue"}, {Unknown, "Unknown"}, {Charging, "Charging"}, {Discharging, "Discharging"}});
    return names;
}

const engine::EnumNames& NamesOf(GPUArchitecture) {
    using enum GPUArchitecture;
    static const auto names = engine::MakeEnumNames<GPUArchitecture>({{NoValue, "NoValue"},
                                                                      {Unknown, "Unknown"},
                                                                      {CGA, "CGA"},
                                                                      {EGA, "EGA"},
                                                                      {VGA, "VGA"},
                                                                      {SVGA, "SVGA"},
                                                                      {MDA, "MDA"},
                                                                      {HGC, "HGC"},
                                                                      {MCGA, "MCGA"},
                                                                      {A8514, "A8514"},
                                                                      {XGA, "XGA"},
                                                                      {LinearFrameBuffer, "LinearFrameBuffer"},
                                                                      {PC98, "PC98"}});
    return names;
}

const engine::EnumNames& NamesOf(GPUMemoryType) {
    using enum GPUMemoryType;
    static const auto names = engine::MakeEnumNames<GPUMemoryType>({{NoValue, "NoValue"},
                                                                    {Unknown, "Unknown"},
                                                                    {VRAM, "VRAM"},
                                                                    {DRAM, "DRAM"},
                                                                    {SRAM, "SRAM"},
                                                                    {WRAM, "WRAM"},
                                                                    {EDORAM, "EDORAM"},
                                                                    {BurstSynchronousDRAM, "BurstSynchronousDRAM"},
                                                                    {PipelinedBurstSRAM, "PipelinedBurstSRAM"},
                                                                    {CDRAM, "CDRAM"},
                                                                    {RAM3D, "RAM3D"},
                                                                    {SDRAM, "SDRAM"},
                                                                    {SGRAM, "SGRAM"}});
    return names;
}

const engine::EnumNames& NamesOf(MemoryType) {
    using enum MemoryType;
    static const auto names = engine::MakeEnumNames<MemoryType>({{Unknown, "Unknown"},
                                                                 {Other, "Other"},
                                                                 {DRAM, "DRAM"},
                                                                 {SynchronousDRAM, "SynchronousDRAM"},
                                                                 {CacheDRAM, "CacheDRAM"},
                                                                 {EDO, "EDO"},
                                                                 {EDRAM, "EDRAM"},
                                                                 {VRAM, "VRAM"},
                                                                 {SRAM, "SRAM"},
                                                                 {RAM, "RAM"},
                                                                 {ROM, "ROM"},
                                                                 {Flash, "Flash"},
                                                                 {EEPROM, "EEPROM"},
                                                                 {FEPROM, "FEPROM"},
                                                                 {EPROM, "EPROM"},
                                                                 {CDRAM, "CDRAM"},
                                                                 {RAM3D, "RAM3D"},
                                                                 {SDRAM, "SDRAM"},
                                                                 {SGRAM, "SGRAM"},
                                                                 {RDRAM, "RDRAM"},
                                                                 {DDR, "DDR"},
                                                                 {DDR2, "DDR2"},
                                                                 {DDR2FBDIMM, "DDR2FBDIMM"},
                                                                 {DDR3, "DDR3"},
                                                                 {FBD2, "FBD2"},
                                                                 {DDR4, "DDR4"}});
    return names;
}

const engine::EnumNames& NamesOf(ThermalState) {
    using enum ThermalState;
    static const auto names = engine::MakeEnumNames<ThermalState>({{Unknown, "Unknown"},
                                                                   {Other, "Other"},
                                                                   {NoValue, "NoValue"},
                                                                   {AndroidNone, "AndroidNone"},
                                                                   {AndroidLight, "AndroidLight"},
                                                                   {AndroidModerate, "AndroidModerate"},
                                                                   {AndroidSevere, "AndroidSevere"},
                                                                   {AndroidCritical, "AndroidCritical"},
                                                                   {AndroidEmergency, "AndroidEmergency"},
                                                                   {AndroidShutdown, "AndroidShutdown"},
                                                                   {iOSNominal, "iOSNominal"},
                                                                   {iOSFair, "iOSFair"},
                                                                   {iOSSerious, "iOSSerious"},
                                                                   {iOSCritical, "iOSCritical"},
                                                                   {MacOSNominal, "MacOSNominal"},
                                                                   {MacOSFair, "MacOSFair"},
                                                                   {MacOSSerious, "MacOSSerious"},
                                                                   {MacOSCritical, "MacOSCritical"},
                                                                   {WindowsSafe, "WindowsSafe"},
                                                                   {WindowsWarning, "WindowsWarning"},
                                                                   {WindowsCritical, "WindowsCritical"},
                                                                   {WindowsNonRecoverable, "WindowsNonRecoverable"}});
    return names;
}

const engine::EnumNames& NamesOf(DeviceControllerType) {
    using enum DeviceControllerType;
    static const auto names = engine::MakeEnumNames<DeviceControllerType>({{Unknown, "Unknown"},
                                                                           {Touch, "Touch"},
                                                                           {Mouse, "Mouse"},
                                                                           {Keyboard, "Keyboard"},
                                                                           {GameController, "GameController"}});
    return names;
}

const engine::EnumNames& NamesOf(MemoryUtilizationCounters) {
    using enum MemoryUtilizationCounters;
    static const auto names =
        engine::MakeEnumNames<MemoryUtilizationCounters>({{None, "None"},
                                                          {All, "All"},
                                                          {VideoUsedMemory, "VideoUsedMemory"},
                                                          {VideoReservedMemory, "VideoReservedMemory"},
                                                          {TotalReservedMemory, "TotalReservedMemory"},
                                                          {TotalUsedMemory, "TotalUsedMemory"},
                                                          {ProfilerUsedMemory, "ProfilerUsedMemory"},
                                                          {ProfilerReservedMemory, "ProfilerReservedMemory"},
                                                          {GxfUsedMemory, "GxfUsedMemory"},
                                                          {GxfReservedMemory, "GxfReservedMemory"},
                                                          {GcUsedMemory, "GcUsedMemory"},
                                                          {GcfReservedMemory, "GcfReservedMemory"},
                                                          {AudioUsedMemory, "AudioUsedMemory"},
                                                          {AudioReservedMemory, "AudioReservedMemory"},
                                                          {SystemUsedMemory, "SystemUsedMemory"}});
    return names;
}

std::optional<Version> Version::Parse(std::string_view text) {
    const auto parts = engine::Split(text, ".");
    if (parts.size() < 2 || parts.size() > 4) return {};
    int numbers[4] = {0, 0, -1, -1};
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (!engine::TryParseNumber(parts[i], engine::NumberStyle::Whole, numbers[i]) || numbers[i] < 0) return {};
    return Version{numbers[0], numbers[1], numbers[2], numbers[3]};
}

std::string Version::ToString() const {
    std::string text = std::to_string(Major) + '.' + std::to_string(Minor);
    for (const int number : {Build, Revision})
        if (number >= 0) text += '.' + std::to_string(number);
    return text;
}

}    // namespace Vantor::Core::Platform
