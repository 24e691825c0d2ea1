#pragma once
#include "tracking/events/TelvoRecord.h"

// Events about the device and its hardware.
namespace Vantor::Orvik::Services::Track {

struct TelvoDeviceAudio : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceAudio, "count.device_audio", "1.0.0", {"counter", "device_audio"});
    TELVO_COPY(AudioChannel, Class);
    TELVO_COPY(DeviceList, Genus);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(PrimaryInputDevice, Phylum);
    TELVO_COPY(PrimaryOutputDevice, Kingdom);
};

struct TelvoDeviceController : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceController, "count.device_controller", "1.0.0", {"counter", "device_controller"});
    enum class EControllerCategory { Touch, Mouse, Keyboard, Controller, Other };
    TELVO_TEXTS(EControllerCategory, "touch", "mouse", "keyboard", "controller", "other");
    TELVO_ENUM(ControllerCategory, Attribute, EControllerCategory);
    TELVO_COPY(ApiMethod, Phylum);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(ControllerName, Genus);
};

struct TelvoDeviceCpuProfile : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceCpuProfile, "count.device_cpu_profile", "1.0.0", {"counter", "device_cpu_profile"});
    TELVO_COPY(Architecture, Kingdom);
    TELVO_COPY(Brand, Attribute);
    TELVO_COPY(MaxClockSpeedMegaHertz, Class);
    TELVO_COPY(Name, Genus);
    TELVO_COPY(NumberLogicalProcessors, Value);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoDeviceDisplay : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceDisplay, "count.device_display", "1.0.0", {"counter", "device_display"});
    TELVO_COPY(DisplayCount, Attribute);
    TELVO_COPY(PixelsPrimaryDisplay, Kingdom);
    TELVO_COPY(RefreshRateHertz, Value);
    TELVO_COPY(VirtualScreenDimensionsPixels, Phylum);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(NotchSizePixels, Class);
    TELVO_COPY(ScreenDensityPPI, Genus);
    TELVO_COPY(ScreenSizePixels, Family);
};

struct TelvoDeviceGpuDriver : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceGpuDriver, "count.device_gpu_driver", "1.0.0", {"counter", "device_gpu_driver"});
    TELVO_COPY(Brand, Attribute);
    TELVO_COPY(DisplayDrivers, Genus);
    TELVO_COPY(DriverVersion, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoDeviceGpuProfile : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceGpuProfile, "count.device_gpu_profile", "1.0.0", {"counter", "device_gpu_profile"});
    enum class EArchitecture { Unknown, Cga, Ega, Vga, Svga, Mda, Hgc, Mcga, A8514, Xga, LinearFrameBuffer, Pc98 };
    TELVO_TEXTS(EArchitecture, "unknown", "cga", "ega", "vga", "svga", "mda", "hgc", "mcga", "a_8514", "xga",
                "linear_frame_buffer", "pc_98");
    enum class EVideoMemoryType {
        Unknown,
        Vram,
        Dram,
        Sram,
        Wram,
        EdoRam,
        BurstSynchronousDram,
        PipelinedBurstSram,
        Cdram,
        Ram3d,
        Sdram,
        Sgram
    };
    TELVO_TEXTS(EVideoMemoryType, "unknown", "vram", "dram", "sram", "wram", "edo_ram", "burst_synchronous_dram",
                "pipelined_burst_sram", "cdram", "ram_3d", "sdram", "sgram");
    TELVO_ENUM(Architecture, Kingdom, EArchitecture);
    TELVO_COPY(Brand, Attribute);
    TELVO_COPY(Name, Genus);
    TELVO_ENUM(VideoMemoryType, Class, EVideoMemoryType);
    TELVO_COPY(VideoRamBytes, Value);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoDeviceGraphicsApi : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceGraphicsApi, "count.device_graphics_api", "1.0.0", {"counter", "device_graphics_api"});
    TELVO_COPY(DriverVersionNumber, Kingdom);
    TELVO_COPY(GraphicsApiName, Attribute);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(FeatureLevel, Genus);
};

struct TelvoDeviceId : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceId, "count.device_id", "1.0.0", {"counter", "device_id"});
    TELVO_COPY(DeviceId, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoDeviceLocale : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceLocale, "count.device_locale", "1.0.0", {"counter", "locale"},
                {"phylum", "device_platform_lang"});
    TELVO_COPY(DeviceLang, Kingdom);
};

struct TelvoDeviceMemoryCapacityBytes : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceMemoryCapacityBytes, "count.device_memory_capacity_bytes", "1.0.0",
                {"counter", "device_memory_capacity_bytes"});
    TELVO_COPY(DeviceMemoryCapacityBytes, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoDeviceRamProfile : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceRamProfile, "count.device_ram_profile", "1.0.0", {"counter", "device_ram_profile"});
    enum class EArchitecture {
        Ram3d,
        Cache,
        Cdram,
        Ddr,
        Ddr2,
        Ddr2FbDimm,
        Ddr3,
        Ddr4,
        Dram,
        Edo,
        Edram,
        Eeprom,
        Eprom,
        Fbd2,
        Feprom,
        Flash,
        Other,
        Ram,
        Rdram,
        Rom,
        Sdram,
        Sgram,
        Sram,
        Synchronous,
        Unknown,
        Vram
    };
    TELVO_TEXTS(EArchitecture, "ram_3d", "cache", "cdram", "ddr", "ddr2", "ddr2_fb_dimm", "ddr3", "ddr4", "dram", "edo",
                "edram", "eeprom", "eprom", "fbd2", "feprom", "flash", "other", "ram", "rdram", "rom", "sdram", "sgram",
                "sram", "synchronous", "unknown", "vram");
    TELVO_ENUM(Architecture, Kingdom, EArchitecture);
    TELVO_COPY(Brand, Attribute);
    TELVO_COPY(CapacityBytes, Class);
    TELVO_COPY(Name, Genus);
    TELVO_COPY(RelativePosition, Value);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(Speed, Family);
};

struct TelvoDeviceStorageProfile : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoDeviceStorageProfile, "count.device_storage_profile", "1.0.0",
                {"counter", "device_storage_profile"});
    enum class EInternalOrExternal { Internal, External };
    TELVO_TEXTS(EInternalOrExternal, "internal", "external");
    TELVO_COPY(Attribute, Attribute);
    TELVO_ENUM(InternalOrExternal, Kingdom, EInternalOrExternal);
    TELVO_COPY(RemainingSizeBytes, Phylum);
    TELVO_COPY(TotalSizeBytes, Class);
    TELVO_COPY(Value, Value);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(Brand, Genus);
};

}    // namespace Vantor::Orvik::Services::Track
