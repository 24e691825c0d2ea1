#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"

namespace engine {

// A value that the system tells each time, until somebody sets another: device.Model(), device.Model.Set("X").
// Set it at the start or in tests; read it from any thread.
template <class T> class Reading {
public:
    explicit Reading(T (*read)()) : _read(read) {}
    T operator()() const { return _set ? *_set : _read(); }
    void Set(T value) { _set = std::move(value); }
    void Reset() { _set.reset(); }

private:
    T (*_read)();
    std::optional<T> _set;
};

enum class GraphicsApi { Unknown, Software, OpenGl, Vulkan, Metal, Direct3D };

struct GraphicsInfo {
    std::string vendor, name;
    int memoryMB = 0;    // 0 when unknown
    GraphicsApi api = GraphicsApi::Unknown;
    std::string version;    // as "OpenGL ES 3.2 Mesa 22.3"
};

enum class BatteryState { Unknown, Charging, Discharging, NotCharging, Full };

struct BatteryInfo {
    float level = -1;    // 0 to 1; -1 without one
    BatteryState state = BatteryState::Unknown;
};
BatteryInfo ReadBattery(const std::string& directory);    // as the system has it under /sys/class/power_supply

// The machine that the program runs on.
class Device {
public:
    Device();

    std::string productName, productVersion;    // of the program, set at the start
    std::string osFamily = "Linux", engineVersion = "1.0";
    Reading<std::string> OperatingSystem;    // as "Linux 6.1 Debian GNU/Linux 12 (bookworm)"
    Reading<std::string> Manufacturer, Model;
    Reading<std::string> Processor;
    Reading<int> ProcessorMHz, ProcessorCount, MemoryMB;
    Reading<std::string> Locale;    // as "tr-TR"

    Reading<GraphicsInfo> Graphics;    // set by whoever makes the renderer, as other threads can't ask it
    Reading<BatteryInfo> Battery;
    Reading<bool> HasMouse, HasTouch;
    Reading<std::vector<std::string>> Joysticks;

    // Counters of memory by name, as "Total Used Memory" (the heap); 0 for an unknown one.
    std::int64_t MemoryBytes(std::string_view counter) const;

    // Main thread only.
    void KeepAwake(bool awake);    // the screen
    void SetClipboard(const std::string& text);
    std::string Clipboard() const;
    void Vibrate() { Vibrated.Raise(); }
    Event<> Vibrated;    // nothing else happens on a desktop

private:
    std::string _clipboard;    // without a window system
};

inline Device device;

}    // namespace engine
