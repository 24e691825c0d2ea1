#include "core_runtime/platform/DeviceInfoAndroid.h"

#include <mutex>

#include "core_runtime/json/JsonReader.h"
#include "core_runtime/platform/AndroidGoogleDataFetcher.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/device/bridge.h"
#include "engine/storage/files.h"

namespace Vantor::Core::Platform {

using engine::NativeClass, engine::NativeLink;

namespace {

template <class Result> Result Call(const char* question) {
    return engine::NewNative("DeviceInfo")->Call<Result>(std::string("Vantor_Core_Platform_") + question);
}

// Most answers come in an object, each kind in a field of its own.
template <class T> T GetJavaValue(const char* question) {
    const auto result = Call<NativeLink>(question);
    if constexpr (std::same_as<T, std::string>) return result->Get<std::string>("stringResult");
    else if constexpr (std::same_as<T, bool>) return result->Get<bool>("boolResult");
    else return result->Get<double>("doubleResult");
}
std::string GetText(const char* question) { return GetJavaValue<std::string>(question); }
double GetNumber(const char* question) { return GetJavaValue<double>(question); }
std::int32_t GetWhole(const char* question) { return engine::ToWhole<std::int32_t>(GetNumber(question)); }

// Numbers with colons between them; empty unless there are that many.
std::vector<float> GetNumbers(const char* question, std::size_t count) {
    std::vector<float> numbers;
    for (const std::string& part : engine::Split(GetText(question), ":"))
        if (!engine::TryParseNumber(part, engine::NumberStyle::Float, numbers.emplace_back())) return {};
    return numbers.size() == count ? numbers : std::vector<float>();
}

NativeLink CurrentActivity() { return NativeClass("Player")->Get<NativeLink>("currentActivity"); }

}    // namespace

struct DeviceInfoAndroid::Advertising {
    std::mutex mutex;
    std::string id;
    bool isTrackingEnabled = false;
};

void DeviceInfoAndroid::Initialize() {
    _advertising = std::make_shared<Advertising>();
    AndroidGoogleDataFetcher::RequestAdvertisingId([advertising = _advertising](const std::string& id, bool isLimited) {
        std::lock_guard lock(advertising->mutex);
        advertising->id = id;
        advertising->isTrackingEnabled = !isLimited;
    });
}

std::string DeviceInfoAndroid::PersistentDataPath() const {
    const std::string path = DeviceInfoPlatformCommon::PersistentDataPath();
    if (IsWritable(path)) return path;
    const auto other = CurrentActivity()->Call<NativeLink>("getFilesDir")->Call<std::string>("getAbsolutePath");
    return IsWritable(other) ? other : path;
}

bool DeviceInfoAndroid::IsWritable(const std::string& path) try {
    if (path.empty()) return false;
    const std::string file = path + "/ec4b297d59178d25616a06de5d8aa5ed.txt";
    engine::files::WriteText(file, "test");
    engine::files::DeleteFile(file);
    return true;
} catch (const engine::FileError&) { return false; }

TriState DeviceInfoAndroid::AreRemoteNotificationsEnabled() const {
    return GetJavaValue<bool>("AreRemoteNotificationsEnabled") ? TriState::True : TriState::False;
}
TriState DeviceInfoAndroid::AreNotificationsDisplayed() const {
    const std::string answer = GetText("AreNotificationsDisplayed");
    return engine::EqualsIgnoringCase(answer, "true")    ? TriState::True
           : engine::EqualsIgnoringCase(answer, "false") ? TriState::False
                                                         : TriState::Unknown;
}

std::string DeviceInfoAndroid::CarrierName() const { return GetText("CarrierName"); }
std::string DeviceInfoAndroid::ConnectionType() const { return GetText("ConnectionType"); }
std::string DeviceInfoAndroid::LocaleCode() const { return Call<std::string>("LocaleCode"); }
std::string DeviceInfoAndroid::TimeZone() const {
    const auto zone = Call<std::string>("TimeZone");
    return zone.empty() ? UnknownValue : zone;
}

FormFactor DeviceInfoAndroid::FormFactor() const {
    return GetJavaValue<bool>("IsTablet") ? FormFactor::Tablet : FormFactor::Phone;
}
Util::ClientId DeviceInfoAndroid::ClientId() const {
    return Platform() == Platform::Amazon ? Util::ClientId::Kindle : AndroidClientId();
}
Platform DeviceInfoAndroid::Platform() const {
    return engine::ToLower(Manufacturer()).find("amazon") == std::string::npos ? Platform::Android : Platform::Amazon;
}

std::string DeviceInfoAndroid::OperatingSystem() const { return Call<std::string>("OperatingSystem"); }
std::optional<Version> DeviceInfoAndroid::OperatingSystemVersion() const {
    constexpr std::string_view Prefix = "Android OS ";
    const std::string system = OperatingSystem();
    if (!system.starts_with(Prefix)) return {};
    std::string version = engine::Replace(system.substr(Prefix.size()), ",", ".");
    if (version.find('.') == version.npos) version += ".0";
    return Version::Parse(version);
}

std::string DeviceInfoAndroid::Manufacturer() const { return Call<std::string>("Manufacturer"); }
std::string DeviceInfoAndroid::DeviceModel() const { return Call<std::string>("DeviceModel"); }
std::string DeviceInfoAndroid::DeviceName() const { return GetText("DeviceModel"); }
double DeviceInfoAndroid::DeviceMemoryMB() const { return GetNumber("DeviceMemoryMB"); }
double DeviceInfoAndroid::CurrentMemoryMB() const { return GetNumber("CurrentMemoryMB"); }
double DeviceInfoAndroid::RemainingMemoryMB() const { return GetNumber("RemainingMemoryMB"); }

std::vector<std::string> DeviceInfoAndroid::AudioDevices() const {
    return engine::Split(GetText("AudioDeviceNames"), ";");
}
std::string DeviceInfoAndroid::AudioPrimaryInputDevice() const { return GetText("GetPrimaryAudioInputDevice"); }
std::string DeviceInfoAndroid::AudioPrimaryOutputDevice() const { return GetText("GetPrimaryAudioOutputDevice"); }
std::string DeviceInfoAndroid::AudioPrimaryOutputChannels() const { return GetText("GetPrimaryAudioOutputChannels"); }

std::string DeviceInfoAndroid::CPUManufacturerName() const { return GetText("CPUManufacturerName"); }
std::string DeviceInfoAndroid::CPUArchitectureName() const { return GetText("CPUArchitectureName"); }
std::string DeviceInfoAndroid::CPUProcessorName() const { return GetText("CPUProcessorName"); }
std::int32_t DeviceInfoAndroid::CPUMaxClockSpeedInMhz() const { return GetWhole("CPUMaxClockSpeedInMhz"); }
std::int32_t DeviceInfoAndroid::CPUNumberOfLogicalCores() const { return GetWhole("CPUNumberOfLogicalCores"); }

std::int32_t DeviceInfoAndroid::DeviceBatteryLevelPercentage() const { return GetWhole("RemainingBatteryPercentage"); }
PowerMode DeviceInfoAndroid::DevicePowerMode() const {
    const std::int32_t isSaving = GetWhole("IsPowerSaveMode");
    return isSaving == -1 ? PowerMode::Unknown : isSaving == 1 ? PowerMode::PowerSaver : PowerMode::Balanced;
}
BatteryChargingStatus DeviceInfoAndroid::DeviceBatteryChargingStatus() const {
    const double mode = GetNumber("ChargingMode");
    return mode > 0    ? BatteryChargingStatus::Charging
           : mode == 0 ? BatteryChargingStatus::Discharging
                       : BatteryChargingStatus::Unknown;
}
float DeviceInfoAndroid::TemperatureInCelsius() const {
    return static_cast<float>(GetNumber("BatteryTemperatureInCelsius"));
}
ThermalState DeviceInfoAndroid::ThermalState() const {
    using State = Core::Platform::ThermalState;
    constexpr State States[] = {State::Unknown,          State::AndroidNone,    State::AndroidLight,
                                State::AndroidModerate,  State::AndroidSevere,  State::AndroidCritical,
                                State::AndroidEmergency, State::AndroidShutdown};
    const std::int64_t place = std::int64_t{GetWhole("ThermalState")} + 1;
    return place >= 0 && place < std::ssize(States) ? States[place] : State::Other;
}

std::int32_t DeviceInfoAndroid::DisplayCount() const {
    const std::int32_t count = GetWhole("DisplayCount");
    return count > 0 ? count : DeviceInfoPlatformCommon::DisplayCount();
}
Size DeviceInfoAndroid::MainDisplaySize() const {
    const auto size = GetNumbers("MainDisplaySize", 2);
    return size.empty() ? Size() : Size{size[0], size[1]};
}
Rect DeviceInfoAndroid::MainDisplayNotchFrame() const {
    const auto frame = GetNumbers("MainDisplayNotchFrame", 4);
    return frame.empty() ? Rect() : Rect{frame[0], frame[1], frame[2], frame[3]};
}
std::int32_t DeviceInfoAndroid::ScreenHeight() const { return GetWhole("ScreenHeight"); }
std::int32_t DeviceInfoAndroid::ScreenWidth() const { return GetWhole("ScreenWidth"); }
double DeviceInfoAndroid::ScreenDpi() const { return GetNumber("ScreenDpi"); }

std::vector<DeviceStorageInfo> DeviceInfoAndroid::DeviceStorageInfos() const {
    namespace CollectionsUtil = Util::CollectionsUtil;
    std::vector<DeviceStorageInfo> storages;
    const auto list = JsonUtil::JsonReader(GetText("GetDeviceStorageInfos")).ReadObject().List();
    if (!list) return storages;
    for (const auto& object :
         CollectionsUtil::ListObjectToListT<std::shared_ptr<engine::ValueMap>>(*list, /*throwOnError=*/true)) {
        double isExternal = 0;
        engine::TryParseNumber(CollectionsUtil::GetString(*object, "IsExternal", ""), engine::NumberStyle::Decimal,
                               isExternal);
        storages.push_back(
            {.RemainingSizeInBytes = CollectionsUtil::GetString(*object, "FreeSizeInBytes", UnknownValue),
             .TotalSizeInBytes = CollectionsUtil::GetString(*object, "TotalSizeInBytes", UnknownValue),
             .IsExternalStorage = isExternal > 0});
    }
    return storages;
}

std::string DeviceInfoAndroid::AndroidId() const { return GetText("AndroidId"); }

bool DeviceInfoAndroid::HasGoogleIds() const {
    const Util::ClientId clientId = ClientId();
    return clientId == Util::ClientId::AndroidPhone || clientId == Util::ClientId::AndroidTablet;
}

TriState DeviceInfoAndroid::IsAdTrackingEnabled() const {
    if (!_advertising || !HasGoogleIds()) return TriState::False;
    std::lock_guard lock(_advertising->mutex);
    return _advertising->isTrackingEnabled ? TriState::True : TriState::False;
}

std::string DeviceInfoAndroid::GoogleAdvertisingId() const {
    if (!_advertising || !HasGoogleIds()) return UnknownValue;
    std::lock_guard lock(_advertising->mutex);
    return _advertising->id.empty() ? UnknownValue : _advertising->id;
}

std::string DeviceInfoAndroid::GoogleAppSetId() const {
    if (!HasGoogleIds() || !IsGooglePlayServicesAvailable()) return UnknownValue;
    const auto context = CurrentActivity()->Call<NativeLink>("getApplicationContext");
    const auto lookup =
        NativeClass("AppSet")->Call<NativeLink>("getClient", context)->Call<NativeLink>("getAppSetIdInfo");
    return NativeClass("Tasks")->Call<NativeLink>("await", lookup)->Call<std::string>("getId");
}

bool DeviceInfoAndroid::IsGooglePlayServicesAvailable() {
    const auto availability = NativeClass("GoogleApiAvailability")->Call<NativeLink>("getInstance");
    return availability->Call<std::int32_t>("isGooglePlayServicesAvailable", CurrentActivity()) == 0;
}

}    // namespace Vantor::Core::Platform
