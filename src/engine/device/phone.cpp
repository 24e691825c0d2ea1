/*
 * Builds the objects that answer for a phone's native classes and registers them by name. A method
 * made by Tell runs its reader at each call, so the answer follows the present state of the device
 * and the screen, and wraps the value in a new NativeObject. MakeDeviceInfo puts such methods on
 * the type itself, while MakeClass makes a type whose objects carry them. RegisterPhoneClasses
 * ties these together and adds the chain from the player's activity to the data directory.
 */
#include "engine/device/phone.h"

#include <SDL.h>
#include <fmt/format.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/bytes.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/device/bridge.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/net/reachability.h"
#include "engine/storage/files.h"
#include "engine/storage/secrets.h"

namespace engine {
namespace {

// Returns each value in an object, in the field for its kind. Some callers read a text from the object: toString.
template <class Read> NativeMethod Tell(Read read) {
    return [read] {
        const auto value = read();
        using Value = std::decay_t<decltype(value)>;
        NativeObject::Fields fields{{"exceptionString", ""}};
        // A bool is arithmetic too, so it has to be tested first, or true would arrive as 1.0 in
        // doubleResult.
        if constexpr (std::same_as<Value, bool>) fields["boolResult"] = value;
        else if constexpr (std::is_arithmetic_v<Value>) fields["doubleResult"] = static_cast<double>(value);
        else {
            // Readers return const char* or std::string; both become a std::string here, so a
            // reader must not return a null pointer.
            fields["stringResult"] = std::string(value);
            return std::make_shared<NativeObject>(
                NativeObject::Methods{{"toString", [text = std::string(value)] { return text; }}}, fields);
        }
        return std::make_shared<NativeObject>(NativeObject::Methods{}, fields);
    };
}

// Each profile is a phone of its own. Whoever knows its id can sign in as its guest.
std::string PhoneId() { return secrets::DeriveId("android id").substr(0, 16); }

const char* Connection() {
    switch (GetReachability()) {
        case Reachability::LocalNetwork: return "WIFI";
        case Reachability::Carrier: return "MOBILE";
        default: return "NONE";
    }
}

// A full battery counts as charging. States outside these four give -1, which keeps them apart
// from 0, not charging.
double ChargingMode() {
    switch (device.Battery().state) {
        case BatteryState::Charging:
        case BatteryState::Full: return 1;
        case BatteryState::Discharging:
        case BatteryState::NotCharging: return 0;
        default: return -1;
    }
}

// Only the first cut-out is told. Without one a default Rect is written, so the text has four
// parts in either case.
std::string CutOut() {
    const Rect frame = screen.cutOuts.empty() ? Rect() : screen.cutOuts.front();
    return fmt::format("{}:{}:{}:{}", frame.x, frame.y, frame.width, frame.height);
}

std::string AudioDevices() {
    std::vector<std::string> names;
    // SDL gives -1 when it can't list the devices, and the loop then adds nothing. The false asks
    // for playback devices, not recording ones.
    for (int i = 0; i < SDL_GetNumAudioDevices(false); ++i)
        if (const char* name = SDL_GetAudioDeviceName(i, false)) names.push_back(name);
    return Join(names, ";");
}

std::string Storage() {
    const std::string directory = files::DataDirectory();
    std::error_code none;
    // Given an error code, space doesn't throw; a failure ends in an empty list below. The root is
    // measured while there is no data directory.
    const auto space = std::filesystem::space(directory.empty() ? "/" : directory, none);
    if (none) return "[]";
    return fmt::format(R"([{{"TotalSizeInBytes":"{}","FreeSizeInBytes":"{}","IsExternal":"0"}}])", space.capacity,
                       space.available);
}

// Both factors become double before they are multiplied. 262144 pages of 4096 bytes give 1024.
double MemoryLeftMB() {
    return static_cast<double>(::sysconf(_SC_AVPHYS_PAGES)) * static_cast<double>(::sysconf(_SC_PAGESIZE)) / (1 << 20);
}

std::string Architecture() {
    // Zeroed, so that the name is an empty text if uname fails.
    utsname names{};
    ::uname(&names);
    return names.machine;
}

NativeLink MakeDeviceInfo() {
    // The type that a reader returns picks the field in which the caller finds the answer: true
    // goes to boolResult, the texts "true" and "2" to stringResult, and an int such as -1 to
    // doubleResult. Changing a literal's type here therefore moves the answer. A battery level of
    // 0.5 is told as 50, a negative one as -1.
    const std::pair<const char*, NativeMethod> calls[] = {
        {"AreRemoteNotificationsEnabled", Tell([] { return true; })},
        {"AreNotificationsDisplayed", Tell([] { return "true"; })},
        {"CarrierName", Tell([] { return ""; })},
        {"ConnectionType", Tell(Connection)},
        {"AndroidId", Tell(PhoneId)},
        {"LocaleCode", Tell([] { return device.Locale(); })},
        {"TimeZone", Tell([] { return clock.ZoneId(); })},
        {"IsTablet", Tell([] { return false; })},
        {"OperatingSystem", Tell([] { return "Android OS 13"; })},    // what the backend knows how to read
        {"Manufacturer", Tell([] { return device.Manufacturer(); })},
        {"DeviceModel", Tell([] { return device.Model(); })},
        {"DeviceMemoryMB", Tell([] { return device.MemoryMB(); })},
        {"CurrentMemoryMB",
         Tell([] { return static_cast<double>(device.MemoryBytes("System Used Memory")) / (1 << 20); })},
        {"RemainingMemoryMB", Tell(MemoryLeftMB)},
        {"CPUManufacturerName", Tell([] { return Split(device.Processor(), " ").front(); })},
        {"CPUArchitectureName", Tell(Architecture)},
        {"CPUProcessorName", Tell([] { return device.Processor(); })},
        {"CPUMaxClockSpeedInMhz", Tell([] { return device.ProcessorMHz(); })},
        {"CPUNumberOfLogicalCores", Tell([] { return device.ProcessorCount(); })},
        {"RemainingBatteryPercentage",
         Tell([] { return device.Battery().level < 0 ? -1 : 100.0 * device.Battery().level; })},
        {"IsPowerSaveMode", Tell([] { return -1; })},                   // unknown
        {"BatteryTemperatureInCelsius", Tell([] { return -1000; })},    // unknown
        {"ThermalState", Tell([] { return -1; })},                      // unknown
        {"ChargingMode", Tell(ChargingMode)},
        {"DisplayCount", Tell([] { return screen.displays; })},
        {"MainDisplaySize", Tell([] { return fmt::format("{}:{}", screen.width, screen.height); })},
        {"MainDisplayNotchFrame", Tell(CutOut)},
        {"ScreenHeight", Tell([] { return screen.height; })},
        {"ScreenWidth", Tell([] { return screen.width; })},
        {"ScreenDpi", Tell([] { return screen.dpi; })},
        {"AudioDeviceNames", Tell(AudioDevices)},
        {"GetPrimaryAudioInputDevice", Tell([] { return ""; })},
        {"GetPrimaryAudioOutputDevice", Tell([] { return Split(AudioDevices(), ";").front(); })},
        {"GetPrimaryAudioOutputChannels", Tell([] { return "2"; })},
        {"GetDeviceStorageInfos", Tell(Storage)},
    };
    auto type = std::make_shared<NativeObject>();
    // Constructing gives an empty object, since the methods below belong to the type and need no
    // instance.
    type->methods.emplace(NativeConstructor, [] { return std::make_shared<NativeObject>(); });
    for (const auto& [name, method] : calls) type->methods.emplace(std::string("Vantor_Core_Platform_") + name, method);
    return type;
}

// A class whose objects, made by `make`, offer these methods.
NativeLink MakeClass(const char* make, NativeObject::Methods methods) {
    // The outer function keeps its own methods and passes a copy on at each call, so any number of
    // objects can be made.
    return NativeProxy({{make, [methods = std::move(methods)] { return NativeProxy(methods); }}});
}

}    // namespace

void RegisterPhoneClasses() {
    RegisterNative("DeviceInfo", MakeDeviceInfo());

    // Reads advertisingId when the request comes, not at registration, so it may be set later.
    const auto requestId = [](NativeLink callback) {
        if (!advertisingId.empty()) CallLater(callback, "onResult", advertisingId, /*limited=*/false);
    };
    RegisterNative("AdvertisingIdFetcher", MakeClass(NativeConstructor, {{"requestAdvertisingId", requestId}}));

    const auto areMissing = [](NativeLink) { return 1; };    // 0 would be "available"
    RegisterNative("GoogleApiAvailability", MakeClass("getInstance", {{"isGooglePlayServicesAvailable", areMissing}}));

    // The function itself is handed over, not its result, so the directory is looked up at each
    // call.
    const NativeLink filesDirectory = NativeProxy({{"getAbsolutePath", files::DataDirectory}});
    const NativeLink context = NativeProxy({{"getFilesDir", [=] { return filesDirectory; }}});
    const NativeLink activity = NativeProxy(
        {{"getFilesDir", [=] { return filesDirectory; }}, {"getApplicationContext", [=] { return context; }}});
    const NativeLink player = NativeProxy({});
    // A field, not a method: callers read the activity from the class object directly.
    player->fields["currentActivity"] = activity;
    RegisterNative("Player", player);
}

}    // namespace engine
