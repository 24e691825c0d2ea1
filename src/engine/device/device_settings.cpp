/*
 * Overrides what the program knows about its device from text such as "Model=X". SetDeviceValue
 * finds the setter by name, and the setter converts the text and stores it in the global device or
 * screen, or passes it to SetReachability. The small factories Of, OfScreen and OfProgram make
 * most setters; they differ in what else has to change with the value. Bad input of either kind,
 * an unknown name or a malformed value, leaves as std::invalid_argument.
 */
#include "engine/device/device_settings.h"

#include <map>

#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/net/reachability.h"
#include "engine/scene/fields.h"

namespace engine {

// The argument only selects the overload, here and in the three below. Each table is made on the
// first call and then kept, so the reference stays valid. A new enumerator needs its own entry.
static const EnumNames& NamesOf(Orientation) {
    static const EnumNames names = MakeEnumNames<Orientation>({{Orientation::Portrait, "Portrait"},
                                                               {Orientation::PortraitUpsideDown, "PortraitUpsideDown"},
                                                               {Orientation::LandscapeLeft, "LandscapeLeft"},
                                                               {Orientation::LandscapeRight, "LandscapeRight"}});
    return names;
}

static const EnumNames& NamesOf(BatteryState) {
    static const EnumNames names = MakeEnumNames<BatteryState>({{BatteryState::Unknown, "Unknown"},
                                                                {BatteryState::Charging, "Charging"},
                                                                {BatteryState::Discharging, "Discharging"},
                                                                {BatteryState::NotCharging, "NotCharging"},
                                                                {BatteryState::Full, "Full"}});
    return names;
}

static const EnumNames& NamesOf(GraphicsApi) {
    static const EnumNames names = MakeEnumNames<GraphicsApi>({{GraphicsApi::Unknown, "Unknown"},
                                                               {GraphicsApi::Software, "Software"},
                                                               {GraphicsApi::OpenGl, "OpenGl"},
                                                               {GraphicsApi::Vulkan, "Vulkan"},
                                                               {GraphicsApi::Metal, "Metal"},
                                                               {GraphicsApi::Direct3D, "Direct3D"}});
    return names;
}

static const EnumNames& NamesOf(Reachability) {
    static const EnumNames names = MakeEnumNames<Reachability>({{Reachability::None, "None"},
                                                                {Reachability::Carrier, "Carrier"},
                                                                {Reachability::LocalNetwork, "LocalNetwork"}});
    return names;
}

namespace {

using Setter = std::function<void(std::string_view)>;

// Text that doesn't fit the type ends in a FieldError, before the setters have stored anything.
template <class T> T Read(std::string_view text) {
    T value{};
    FromField(text, value);
    return value;
}

// The setter keeps a reference, so the reading must outlive it. Once set, the reading no longer
// asks the system.
template <class T> Setter Of(Reading<T>& reading) {
    return [&reading](std::string_view text) { reading.Set(Read<T>(text)); };
}
// A Reading can only be set as a whole, so the current value is read, changed in one part and set
// again. "BatteryLevel=0.5" and then "BatteryState=Charging" give both. The first of them also
// freezes the other parts as they were at that moment: the state no longer follows the real
// battery, even if only the level was given.
template <class Whole, class T> Setter Of(Reading<Whole>& reading, T Whole::* part) {
    return [&reading, part](std::string_view text) {
        Whole whole = reading();
        whole.*part = Read<T>(text);
        reading.Set(whole);
    };
}
// The value is stored before the screen is marked as fixed, so a malformed text changes neither.
// The margins and the cut-out don't set this mark.
template <class T> Setter OfScreen(T& value) {
    return [&value](std::string_view text) {
        value = Read<T>(text);
        screen.isFixed = true;
    };
}
// The text is taken as it stands, without a conversion, so it may also be empty.
Setter OfProgram(std::string& value) {
    return [&value](std::string_view text) { value = text; };
}

void SetMargins(std::string_view text) {
    const Rect margins = Read<Rect>(text);    // four numbers
    // Cuts the fraction, so 44.9 becomes 44. The cast is needed, as braces don't accept a float
    // for an int.
    const auto whole = [](float number) { return static_cast<int>(number); };
    screen.margins = {whole(margins.x), whole(margins.y), whole(margins.width), whole(margins.height)};
}

}    // namespace

void SetDeviceValue(std::string_view setting) {
    // Made on the first call, with references to the globals device and screen. std::less<> lets
    // find take a string_view without making a string of it. "CutOut" replaces the whole list by
    // one rectangle.
    static const std::map<std::string, Setter, std::less<>> setters{
        {"ProductName", OfProgram(device.productName)},
        {"ProductVersion", OfProgram(device.productVersion)},
        {"OsFamily", OfProgram(device.osFamily)},
        {"EngineVersion", OfProgram(device.engineVersion)},
        {"OperatingSystem", Of(device.OperatingSystem)},
        {"Manufacturer", Of(device.Manufacturer)},
        {"Model", Of(device.Model)},
        {"Processor", Of(device.Processor)},
        {"ProcessorMHz", Of(device.ProcessorMHz)},
        {"ProcessorCount", Of(device.ProcessorCount)},
        {"MemoryMB", Of(device.MemoryMB)},
        {"Locale", Of(device.Locale)},
        {"HasMouse", Of(device.HasMouse)},
        {"HasTouch", Of(device.HasTouch)},
        {"Joysticks", Of(device.Joysticks)},
        {"GraphicsVendor", Of(device.Graphics, &GraphicsInfo::vendor)},
        {"GraphicsName", Of(device.Graphics, &GraphicsInfo::name)},
        {"GraphicsMemoryMB", Of(device.Graphics, &GraphicsInfo::memoryMB)},
        {"GraphicsApi", Of(device.Graphics, &GraphicsInfo::api)},
        {"GraphicsVersion", Of(device.Graphics, &GraphicsInfo::version)},
        {"BatteryLevel", Of(device.Battery, &BatteryInfo::level)},
        {"BatteryState", Of(device.Battery, &BatteryInfo::state)},
        {"SafeMargins", SetMargins},
        {"CutOut", [](std::string_view text) { screen.cutOuts = {Read<Rect>(text)}; }},
        {"Dpi", OfScreen(screen.dpi)},
        {"RefreshRate", OfScreen(screen.refreshRate)},
        {"Orientation", OfScreen(screen.orientation)},
        {"Displays", OfScreen(screen.displays)},
        {"MainWidth", OfScreen(screen.mainWidth)},
        {"MainHeight", OfScreen(screen.mainHeight)},
        {"Reachability", [](std::string_view text) { SetReachability(Read<Reachability>(text)); }}};

    // Without a sign this is the whole length, which the check below rejects even if the name is
    // known. "Model=" passes and sets an empty text. Only the first sign separates: "Model=A=B"
    // sets "A=B".
    const std::size_t sign = std::min(setting.find('='), setting.size());
    const auto setter = setters.find(setting.substr(0, sign));
    if (sign == setting.size() || setter == setters.end())
        throw std::invalid_argument("no value of the device: " + std::string(setting));
    try {
        // A FieldError gets the whole setting in front, so that the message tells which one was
        // wrong. Other exceptions pass unchanged.
        setter->second(setting.substr(sign + 1));
    } catch (const FieldError& error) { throw std::invalid_argument(std::string(setting) + ": " + error.what()); }
}

}    // namespace engine
