#pragma once
#include "tracking/events/TelvoRecord.h"

// Events about battery, processor, memory, heat and frame rate.
namespace Vantor::Orvik::Services::Track {

struct TelvoPerformanceBattery : TelvoRecord<TelvoCountdetail> {
    TELVO_EVENT(TelvoPerformanceBattery, "countdetail.performance_battery", "1.0.0",
                {"string1", "performance_battery"});
    enum class EPowerSetting { PowerSaver, Balanced, HighPerformance, Unknown };
    TELVO_TEXTS(EPowerSetting, "power_saver", "balanced", "high_performance", "unknown");
    TELVO_COPY(BatteryRemainingPercent, Number1);
    TELVO_COPY(BatteryStatus, String2);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_ENUM(PowerSetting, String3, EPowerSetting);
};

struct TelvoPerformanceCpuUtilization : TelvoRecord<TelvoCountdetail> {
    TELVO_EVENT(TelvoPerformanceCpuUtilization, "countdetail.performance_cpu_utilization", "1.0.0",
                {"string1", "performance_cpu_utilization"});
    TELVO_COPY(TotalNumberOfCores, String2);
    TELVO_COPY(TotalSpeedMegaHertz, String3);
    TELVO_COPY(TotalUtilizationPercent, String4);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(PercentLoad1p, Number1);
    TELVO_COPY(PercentLoad25p, Number3);
    TELVO_COPY(PercentLoad50p, Number4);
    TELVO_COPY(PercentLoad5p, Number2);
    TELVO_COPY(PercentLoad75p, Number5);
    TELVO_COPY(PercentLoad95p, Number6);
    TELVO_COPY(PercentLoad99p, Number7);
};

struct TelvoPerformanceMemoryUtilization : TelvoRecord<TelvoCountdetail> {
    TELVO_EVENT(TelvoPerformanceMemoryUtilization, "countdetail.performance_memory_utilization", "1.0.0",
                {"string1", "performance_memory_utilization"});
    TELVO_COPY(AudioReservedMemory, Number1);
    TELVO_COPY(AudioUsedMemory, Number2);
    TELVO_COPY(GCReservedMemory, Number3);
    TELVO_COPY(GCUsedMemory, Number4);
    TELVO_COPY(GfxReservedMemory, Number5);
    TELVO_COPY(GfxUsedMemory, Number6);
    TELVO_COPY(PerformanceProfile, String7);
    TELVO_COPY(ProfilerReservedMemory, Number7);
    TELVO_COPY(ProfilerUsedMemory, Number8);
    TELVO_COPY(SystemUsedMemory, String4);
    TELVO_COPY(TotalReservedMemory, String2);
    TELVO_COPY(TotalUsedMemory, String3);
    TELVO_COPY(VideoReservedMemory, String5);
    TELVO_COPY(VideoUsedMemory, String6);
};

struct TelvoPerformanceThermal : TelvoRecord<TelvoCountdetail> {
    TELVO_EVENT(TelvoPerformanceThermal, "countdetail.performance_thermal", "1.0.0",
                {"string1", "performance_thermal"});
    enum class EThermalState {
        Other,
        Unknown,
        AndroidShutdown,
        AndroidEmergency,
        AndroidCritical,
        AndroidSevere,
        AndroidModerate,
        AndroidNone,
        AndroidLight,
        IOSCritical,
        IOSSerious,
        IOSFair,
        IOSNominal,
        MacOSCritical,
        MacOSSerious,
        MacOSFair,
        MacOSNominal,
        WindowsNonRecoverable,
        WindowsCritical,
        WindowsWarning,
        WindowsSafe
    };
    TELVO_TEXTS(EThermalState, "Other", "Unknown", "AndroidShutdown", "AndroidEmergency", "AndroidCritical",
                "AndroidSevere", "AndroidModerate", "AndroidNone", "AndroidLight", "iOSCritical", "iOSSerious",
                "iOSFair", "iOSNominal", "MacOSCritical", "MacOSSerious", "MacOSFair", "MacOSNominal",
                "WindowsNonRecoverable", "WindowsCritical", "WindowsWarning", "WindowsSafe");
    TELVO_COPY(TemperatureCelsius, String2);
    TELVO_ENUM(ThermalState, String3, EThermalState);
    TELVO_COPY(ThermalStateNumber, Number1);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoGamePerformance : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoGamePerformance, "count.game_performance", "1.0.0", {"counter", "count.game_performance"});
    enum class EFpsCategory { Average, P50, P90, P95, P99, P100 };
    TELVO_TEXTS(EFpsCategory, "average", "p50", "p90", "p95", "p99", "p100");
    enum class EGamePhase {
        InGame,
        InMainMenu,
        InLevelSelection,
        InLoading,
        InDialog,
        InCoreLoop,
        InAppStartLoading,
        InAppResumeLoading,
        InStoreDialog,
        InChatDialog,
        InTradeDialog,
        InLeagueDialog,
        InLeaderboardDialog,
        InMatchmakingDialog,
        InEndOfGameDialog,
        InPvPLoop
    };
    TELVO_TEXTS(EGamePhase, "InGame", "InMainMenu", "InLevelSelection", "InLoading", "InDialog", "InCoreLoop",
                "InAppStartLoading", "InAppResumeLoading", "InStoreDialog", "InChatDialog", "InTradeDialog",
                "InLeagueDialog", "InLeaderboardDialog", "InMatchmakingDialog", "InEndOfGameDialog", "InPvPLoop");
    TELVO_ENUM(FpsCategory, Kingdom, EFpsCategory);
    TELVO_COPY(FpsValue, Phylum);
    TELVO_ENUM(GamePhase, Class, EGamePhase);
    TELVO_COPY(UserData, Family);
    TELVO_COPY(AppLoadId, AppLoadId);
};

}    // namespace Vantor::Orvik::Services::Track
