#include "core_runtime/platform/DeviceInfoPlatformCommon.h"

#include "core_runtime/platform/MemoryUtilizationRecorder.h"
#include "engine/base/format.h"
#include "engine/base/guid.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"

namespace Vantor::Core::Platform {

using engine::device, engine::screen;

std::string DeviceInfoPlatformCommon::PersistentDataPath() const { return engine::files::DataDirectory(); }

std::string DeviceInfoPlatformCommon::DeviceUniqueIdentifier() const {
    if (engine::preferences.Has(deviceIdKey)) return engine::preferences.GetText(deviceIdKey);
    const std::string identifier = engine::Guid::Random().ToText();
    engine::preferences.SetText(deviceIdKey, identifier);
    engine::preferences.Save();    // reports a failure to the console
    return identifier;
}

std::string DeviceInfoPlatformCommon::UserAgent() const {
    return engine::Format("{0}/{1} @{2}; U; {3}; {4}_", device.productName, device.productVersion, device.osFamily,
                          device.OperatingSystem(), device.Model());
}

std::string DeviceInfoPlatformCommon::GPUManufacturer() const { return device.Graphics().vendor; }
std::string DeviceInfoPlatformCommon::GPUName() const { return device.Graphics().name; }
std::int32_t DeviceInfoPlatformCommon::GPUMemorySize() const { return device.Graphics().memoryMB; }

std::string DeviceInfoPlatformCommon::GraphicsApiName() const {
    switch (device.Graphics().api) {
        case engine::GraphicsApi::Direct3D: return "direct_3d";
        case engine::GraphicsApi::OpenGl: return "open_gl";
        case engine::GraphicsApi::Metal: return "metal";
        case engine::GraphicsApi::Vulkan: return "vulkan";
        default: return UnknownValue;
    }
}

std::string DeviceInfoPlatformCommon::GraphicsApiVersion() const {
    double number = 0;
    for (const std::string& part : engine::Split(device.Graphics().version, " "))
        if (engine::TryParseNumber(part, engine::NumberStyle::Float, number)) return part;
    return UnknownValue;
}

std::string DeviceInfoPlatformCommon::GraphicsApiFeatureLevel() const {    // as "Direct3D 11.0 [level 11.1]"
    const std::string version = device.Graphics().version;
    const std::size_t start = version.find('['), end = version.find(']', start);
    return start == version.npos || end == version.npos ? UnknownValue : version.substr(start + 1, end - start - 1);
}

std::int32_t DeviceInfoPlatformCommon::DeviceBatteryLevelPercentage() const {
    return static_cast<std::int32_t>(device.Battery().level * 100);
}

BatteryChargingStatus DeviceInfoPlatformCommon::DeviceBatteryChargingStatus() const {
    switch (device.Battery().state) {
        case engine::BatteryState::Charging:
        case engine::BatteryState::Full: return BatteryChargingStatus::Charging;
        case engine::BatteryState::Discharging:
        case engine::BatteryState::NotCharging: return BatteryChargingStatus::Discharging;
        default: return BatteryChargingStatus::Unknown;
    }
}

std::int32_t DeviceInfoPlatformCommon::DisplayCount() const { return screen.displays; }

Size DeviceInfoPlatformCommon::MainDisplaySize() const {
    return {static_cast<float>(screen.mainWidth), static_cast<float>(screen.mainHeight)};
}

Size DeviceInfoPlatformCommon::MainDisplayPhysicalSize() const {
    const Size size = MainDisplaySize();
    const float dpi = MainDisplayDpi();
    return dpi == 0 ? Size() : Size{size.Width / dpi, size.Height / dpi};
}

Rect DeviceInfoPlatformCommon::MainDisplayNotchFrame() const {
    if (screen.cutOuts.empty()) return {};
    const engine::Rect& frame = screen.cutOuts.front();
    return {frame.x, frame.y, frame.width, frame.height};
}

float DeviceInfoPlatformCommon::MainDisplayDpi() const { return screen.dpi; }
std::int32_t DeviceInfoPlatformCommon::MainDisplayRefreshRate() const { return screen.refreshRate; }

std::vector<DeviceControllerInfo> DeviceInfoPlatformCommon::DeviceControllerInfos() const {
    std::vector<DeviceControllerInfo> controllers;
    const auto add = [&](DeviceControllerType type, const std::string& name) {
        controllers.push_back({type, name, DeviceInfoApiMethod::PlatformLegacyInputManager});
    };
    if (device.HasMouse()) add(DeviceControllerType::Mouse, UnknownValue);
    if (device.HasTouch()) add(DeviceControllerType::Touch, UnknownValue);
    for (const std::string& name : device.Joysticks()) add(DeviceControllerType::GameController, name);
    return controllers;
}

MemoryUtilizationInfo DeviceInfoPlatformCommon::GetMemoryUtilizationInfo(MemoryUtilizationCounters counters) const {
    MemoryUtilizationRecorder recorder;
    recorder.PerformanceMemoryUtilizationInit(counters);
    return recorder.GetPerformanceMemoryUtilization();
}

}    // namespace Vantor::Core::Platform
