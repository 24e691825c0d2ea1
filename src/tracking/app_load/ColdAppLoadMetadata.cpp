#include "tracking/app_load/ColdAppLoadMetadata.h"

#include <cmath>

#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "tracking/PackageInfo.h"
#include "tracking/events/TelvoClientEvents.h"
#include "tracking/events/TelvoDeviceEvents.h"
#include "tracking/events/TelvoGameEvents.h"
#include "tracking/events/TelvoIdentityEvents.h"

namespace Vantor::Orvik::Services::Track {

namespace {

using Core::Platform::DeviceControllerType, Core::Platform::DeviceInfoConstants::UnknownValue;

bool IsKnown(const std::string& text) { return !text.empty() && text != UnknownValue; }

// For the enumerations of the graphics processor, whose members stand in the same order on both sides. Any other
// number is written as "unknown".
template <class To, class From> To SamePosition(From member) { return static_cast<To>(member); }

TelvoDeviceRamProfile::EArchitecture ConvertRamArchitecture(Core::Platform::MemoryType type) {
    using From = Core::Platform::MemoryType;
    using enum TelvoDeviceRamProfile::EArchitecture;
    constexpr std::pair<From, TelvoDeviceRamProfile::EArchitecture> Members[] = {{From::Other, Other},
                                                                                 {From::DRAM, Dram},
                                                                                 {From::SynchronousDRAM, Synchronous},
                                                                                 {From::CacheDRAM, Cache},
                                                                                 {From::EDO, Edo},
                                                                                 {From::EDRAM, Edram},
                                                                                 {From::VRAM, Vram},
                                                                                 {From::SRAM, Sram},
                                                                                 {From::RAM, Ram},
                                                                                 {From::ROM, Rom},
                                                                                 {From::Flash, Flash},
                                                                                 {From::EEPROM, Eeprom},
                                                                                 {From::FEPROM, Feprom},
                                                                                 {From::EPROM, Eprom},
                                                                                 {From::CDRAM, Cdram},
                                                                                 {From::RAM3D, Ram3d},
                                                                                 {From::SDRAM, Sdram},
                                                                                 {From::SGRAM, Sgram},
                                                                                 {From::RDRAM, Rdram},
                                                                                 {From::DDR, Ddr},
                                                                                 {From::DDR2, Ddr2},
                                                                                 {From::DDR2FBDIMM, Ddr2FbDimm},
                                                                                 {From::DDR3, Ddr3},
                                                                                 {From::FBD2, Fbd2},
                                                                                 {From::DDR4, Ddr4}};
    for (const auto& [from, to] : Members)
        if (from == type) return to;
    return Unknown;
}

std::string SizeText(const Core::Platform::Size& size) { return engine::Format("{0}x{1}", size.Width, size.Height); }

std::string NotchText(const Core::Platform::Rect& frame) {
    if (frame.Width <= 0 || frame.Height <= 0) return "no_notch";
    const auto whole = engine::ToWhole<std::int32_t>;
    return engine::Format("{0}_{1}_{2}_{3}", whole(frame.X), whole(frame.Y), whole(frame.Width), whole(frame.Height));
}

class MetadataBurst {
public:
    MetadataBurst(TrackServiceBase& track, const ColdAppLoad& load, const Core::Platform::DeviceInfoBase& device)
        : _track(track), _load(load), _device(device) {}

    void LogAll() {
        LogProgram();
        LogSystem();
        LogProcessor();
        LogMemoryModules();
        LogDisplay();
        LogOne(&TelvoClientMemory::SetClientMemory, engine::NumberText(_device.RemainingMemoryMB()));
        LogOne(&TelvoClientModel::SetModel, Model());
        LogGraphics();
        LogControllers();
        LogAudio();
        LogStorages();
        LogOne(&TelvoGoogleAid::SetGoogleAid, _device.GoogleAdvertisingId());
        LogSource();
    }

private:
    void Log(const TelvoEvent& record) { engine::ReportIfFails(_track.LogEvent(record.ToTrackEvent())); }

    // A record with one property.
    template <class Record, class Value>
    void LogOne(void (Record::*set)(const Value&), const std::type_identity_t<Value>& value) {
        Record record;
        (record.*set)(value);
        Log(record);
    }

    std::string Model() const {
        for (const std::string& model : {engine::device.Model(), _device.DeviceModel()})
            if (!model.empty()) return model;
        return UnknownValue;
    }

    void LogProgram() {
        TelvoColdAppLoadId coldLoad(_load.AnalyticsTriggered);
        coldLoad.SetColdAppLoadId(_load.LastColdAppLoadId);
        coldLoad.SetAction(_load.Action);
        Log(coldLoad);
        LogOne(&TelvoServerLoadId::SetServerLoadId, _load.ServerLoadId);

        TelvoPackageVersion package;
        package.SetPackageName("track");
        package.SetPackageVersion(PackageInfo::PackageVersion);
        package.SetLanguage("csharp");    // the backend's name for this line of the kit
        package.SetSdkType(TelvoPackageVersion::ESdkType::Orvik);
        Log(package);
        LogOne(&TelvoClientBuildVersion::SetClientBuildVersion, _load.AppVersion);
    }

    void LogSystem() {
        if (const auto version = _device.OperatingSystemVersion()) {
            TelvoClientOsVersion system;
            system.SetClientOsVersion(version->ToString());
            system.SetClientOs(_device.OperatingSystem());
            Log(system);
        }
        LogOne(&TelvoClientPlatform::SetClientPlatform, engine::ToLower(engine::EnumName(_device.Platform())));
        LogOne(&TelvoDeviceId::SetDeviceId, _device.DeviceUniqueIdentifier());
        LogOne(&TelvoClientMake::SetClientMake, engine::ToLower(_device.Manufacturer()));
        LogOne(&TelvoClientModelVersion::SetClientModelVersion, _device.DeviceModel());
        LogOne(&TelvoClientNetworkCarrier::SetClientNetworkCarrier, _device.CarrierName());
        LogOne(&TelvoClientNetworkConnection::SetClientNetworkConnection, _device.ConnectionType());
        LogOne(&TelvoColdAppLoadCounter::SetColdAppLoadCounter, _load.Counter);
        // Whatever the name says, the backend has always got megabytes here.
        LogOne(&TelvoDeviceMemoryCapacityBytes::SetDeviceMemoryCapacityBytes,
               engine::NumberText(_device.DeviceMemoryMB()));
        if (const auto zone = _device.TimeZone(); IsKnown(zone)) LogOne(&TelvoTimeZone::SetTimeZone, zone);
        if (const auto language = _device.PreferredLanguage(); IsKnown(language))
            LogOne(&TelvoDeviceLocale::SetDeviceLang, engine::Replace(language, "-", "_"));
    }

    void LogProcessor() {
        TelvoDeviceCpuProfile processor;
        processor.SetBrand(_device.CPUManufacturerName());
        processor.SetArchitecture(_device.CPUArchitectureName());
        processor.SetName(_device.CPUProcessorName());
        processor.SetMaxClockSpeedMegaHertz(std::to_string(_device.CPUMaxClockSpeedInMhz()));
        processor.SetNumberLogicalProcessors(_device.CPUNumberOfLogicalCores());
        Log(processor);
    }

    void LogMemoryModules() {
        std::int64_t position = 0;
        for (const auto& info : _device.PhysicalMemoryInfos()) {
            TelvoDeviceRamProfile memory;
            memory.SetRelativePosition(++position);
            memory.SetBrand(info.RamManufacturerName);
            memory.SetName(info.RamName);
            memory.SetArchitecture(ConvertRamArchitecture(info.RamType));
            memory.SetCapacityBytes(std::to_string(info.RamSize));
            memory.SetSpeed(std::to_string(info.RamSpeed));
            Log(memory);
        }
    }

    void LogDisplay() {
        const auto physical = _device.MainDisplayPhysicalSize();
        TelvoDeviceDisplay display;
        display.SetDisplayCount(std::to_string(_device.DisplayCount()));
        display.SetVirtualScreenDimensionsPixels(SizeText(_device.VirtualScreenSize()));
        display.SetPixelsPrimaryDisplay(SizeText(_device.MainDisplaySize()));
        display.SetScreenSizePixels(engine::NumberText(std::hypot(double{physical.Width}, physical.Height), "F1"));
        display.SetScreenDensityPPI(std::to_string(engine::ToWhole<std::int32_t>(_device.MainDisplayDpi())));
        display.SetRefreshRateHertz(_device.MainDisplayRefreshRate());
        display.SetNotchSizePixels(NotchText(_device.MainDisplayNotchFrame()));
        Log(display);
    }

    void LogGraphics() {
        TelvoDeviceGpuProfile processor;
        processor.SetArchitecture(SamePosition<TelvoDeviceGpuProfile::EArchitecture>(_device.GPUArchitecture()));
        processor.SetBrand(_device.GPUManufacturer());
        processor.SetName(_device.GPUName());
        processor.SetVideoMemoryType(SamePosition<TelvoDeviceGpuProfile::EVideoMemoryType>(_device.GPUMemoryType()));
        processor.SetVideoRamBytes(_device.GPUMemorySize());
        Log(processor);

        TelvoDeviceGpuDriver driver;
        driver.SetBrand(_device.GPUManufacturer());
        driver.SetDriverVersion(_device.GPUDriverVersion());
        driver.SetDisplayDrivers(_device.GPUDriverList());
        Log(driver);

        TelvoDeviceGraphicsApi api;
        api.SetGraphicsApiName(_device.GraphicsApiName());
        api.SetDriverVersionNumber(_device.GraphicsApiVersion());
        api.SetFeatureLevel(_device.GraphicsApiFeatureLevel());
        Log(api);
    }

    void LogControllers() {
        using Category = TelvoDeviceController::EControllerCategory;
        constexpr std::pair<DeviceControllerType, Category> Kinds[] = {
            {DeviceControllerType::Unknown, Category::Other},
            {DeviceControllerType::Touch, Category::Touch},
            {DeviceControllerType::Mouse, Category::Mouse},
            {DeviceControllerType::Keyboard, Category::Keyboard},
            {DeviceControllerType::GameController, Category::Controller}};
        const auto infos = _device.DeviceControllerInfos();
        for (const auto& [kind, category] : Kinds) {
            std::vector<std::string> names, methods;
            for (const auto& info : infos) {
                if (info.DeviceControllerType != kind) continue;
                names.push_back(info.DeviceControllerName);
                if (std::ranges::count(methods, info.ApiMethod) == 0) methods.push_back(info.ApiMethod);
            }
            if (names.empty()) continue;
            TelvoDeviceController controller;
            controller.SetControllerCategory(category);
            controller.SetControllerName(engine::Join(names, "_"));
            if (const std::string method = engine::Join(methods, "_"); !method.empty()) controller.SetApiMethod(method);
            Log(controller);
        }
    }

    void LogAudio() {
        const auto devices = _device.AudioDevices();
        if (devices.empty()) return;
        TelvoDeviceAudio audio;
        audio.SetDeviceList(engine::Join(devices, ", "));
        audio.SetPrimaryInputDevice(_device.AudioPrimaryInputDevice());
        audio.SetPrimaryOutputDevice(_device.AudioPrimaryOutputDevice());
        audio.SetAudioChannel(_device.AudioPrimaryOutputChannels());
        Log(audio);
    }

    void LogStorages() {
        using enum TelvoDeviceStorageProfile::EInternalOrExternal;
        const auto infos = _device.DeviceStorageInfos();
        std::int64_t position = 0;
        for (const auto& info : infos) {
            TelvoDeviceStorageProfile storage;
            storage.SetValue(++position);
            storage.SetAttribute(std::to_string(infos.size()));
            storage.SetInternalOrExternal(info.IsExternalStorage ? External : Internal);
            storage.SetTotalSizeBytes(info.TotalSizeInBytes);
            storage.SetRemainingSizeBytes(info.RemainingSizeInBytes);
            Log(storage);
        }
    }

    void LogSource() {
        TelvoPlayerDemographics source;
        source.SetSourceLocation(TelvoPlayerDemographics::SourceLocationInternal);
        source.SetSurfaceLocation("appLoadId-metadata");
        source.SetSourceAppId(_load.AppId);
        Log(source);
    }

    TrackServiceBase& _track;
    const ColdAppLoad& _load;
    const Core::Platform::DeviceInfoBase& _device;
};

}    // namespace

void TrackColdAppLoadIdMetadata(TrackServiceBase& trackService, const ColdAppLoad& load,
                                const Core::Platform::DeviceInfoBase& device) {
    MetadataBurst(trackService, load, device).LogAll();
}

}    // namespace Vantor::Orvik::Services::Track
