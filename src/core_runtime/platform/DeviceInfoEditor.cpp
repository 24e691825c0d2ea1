#include "core_runtime/platform/DeviceInfoEditor.h"

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"

namespace Vantor::Core::Platform {

using engine::device, engine::screen;

std::string DeviceInfoEditor::TimeZone() const { return engine::clock.ZoneId(); }

std::string DeviceInfoEditor::CPUProcessorName() const { return device.Processor(); }
std::string DeviceInfoEditor::CPUManufacturerName() const {
    const auto words = engine::Split(CPUProcessorName(), " ", /*skipEmpty=*/true);
    return words.empty() ? UnknownValue : words.front();
}
std::int32_t DeviceInfoEditor::CPUMaxClockSpeedInMhz() const { return device.ProcessorMHz(); }
std::int32_t DeviceInfoEditor::CPUNumberOfLogicalCores() const { return device.ProcessorCount(); }
double DeviceInfoEditor::DeviceMemoryMB() const { return device.MemoryMB(); }
double DeviceInfoEditor::CurrentMemoryMB() const {
    return static_cast<double>(device.MemoryBytes("Total Used Memory")) / (1 << 20);
}

std::int32_t DeviceInfoEditor::ScreenHeight() const { return screen.height; }
std::int32_t DeviceInfoEditor::ScreenWidth() const { return screen.width; }
double DeviceInfoEditor::ScreenDpi() const { return screen.dpi; }

}    // namespace Vantor::Core::Platform
