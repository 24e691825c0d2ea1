#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "sdk_services/log/IPerformanceMetric.h"

namespace Vantor::Orvik::Services::Log {

// The ready-made metrics. Every member is a text, sent as null until it is set.

using MetricText = std::optional<std::string>;

// Adds the values under their names, given as "BuildId, OSVersion" and sent as "buildId" and "osVersion".
engine::ValueMap WithMetricMembers(engine::ValueMap json, std::string_view names,
                                   std::initializer_list<MetricText> values);

struct PerformanceMetricWithoutMembers : IPerformanceMetric {
    engine::ValueMap ToJson() const override { return {}; }
};

#define METRIC_NAME(name) \
    std::string Metric() const override { return name; }
#define METRIC_MEMBERS(Base, ...) \
    MetricText __VA_ARGS__;       \
    engine::ValueMap ToJson() const override { return WithMetricMembers(Base::ToJson(), #__VA_ARGS__, {__VA_ARGS__}); }
#define METRIC_BASE(Kind, Base, ...)                           \
    struct PerformanceMetric##Kind : PerformanceMetric##Base { \
        METRIC_MEMBERS(PerformanceMetric##Base, __VA_ARGS__)   \
    }
#define METRIC(Kind, name, Base, ...)                                    \
    struct PerformanceMetric##Kind : PerformanceMetric##Base {           \
        METRIC_NAME(name)                                                \
        __VA_OPT__(METRIC_MEMBERS(PerformanceMetric##Base, __VA_ARGS__)) \
    }

// Each line declares PerformanceMetric<Kind>: its name, its base and its own members.

METRIC_BASE(WithDeviceInfo, WithoutMembers, BuildId, DeviceManufacturer, DeviceMemoryMB, DeviceModel, DeviceSKU,
            DeviceType, NetworkCarrier, ErrorCount, WarningCount, SessionId);
METRIC_BASE(WithLoadTime, WithDeviceInfo, DefconId, LoadDataType, LoadTimeMS, SkillLevel);
METRIC_BASE(WithLoginFunnel, WithoutMembers, Category, LoginType, Context, FunnelStep);

METRIC(AppInfo, "app_info", WithoutMembers, AppBuildNumber, AppVersion, BuildId, GameSKU, SessionId);
METRIC(BetweenLevels, "between_levels", WithDeviceInfo, AvgFrameTime, Defcon, LevelId, MaxFrameTime, MemUsage);
METRIC(Complete, "complete", WithLoadTime);
METRIC(Demographic, "demographic", WithoutMembers, AgeMax, AgeMin, Birthdate, City, Country, Email, EmailStatus,
       FirstName, Gender, IpCountry, LastName, Locale, Phone, PictureUrl, State, Timezone, UserName, Zip);
METRIC(DeviceInfo, "device_info", WithDeviceInfo, OSVersion);
METRIC(FirstClick, "first_click", WithLoadTime);
METRIC(Interactive, "interactive", WithLoadTime);
METRIC(Last60Seconds, "last_60_seconds", WithDeviceInfo, AvgFrameTimeMS, Defcon, MaxFrameTimeMS, MemUsageMB);
METRIC(Level, "level", WithLoadTime, LevelId, Sequence);
METRIC(LevelUp, "level_up", WithoutMembers, LevelId, Timestamp);
METRIC(LoadToInteractive, "load_to_interactive", WithLoadTime, AvgFrameTime, MaxFrameTime, MemUsage, Defcon);
METRIC(Lobby, "lobby", WithLoadTime);
METRIC(LoginFunnelView, "login_funnel_view", WithLoginFunnel, ViewName);
METRIC(NetworkPerf, "network_perf", WithoutMembers, ConnTime, ConnType, DeviceModel, DeviceType, ReqContLength, ReqHost,
       ReqMethod, ReqSendTime, ReqUri, ResCompressed, ResContLength, ResStatus);
METRIC(SessionInfo, "session_info", WithoutMembers, NetworkConnection, ResumeType, SessionId);
METRIC(StutterGameAction, "stutter_game_action", WithDeviceInfo, GameActionId, StutterRate);
METRIC(StutterLast60Seconds, "stutter_last_60_seconds", WithDeviceInfo, StutterRate);
METRIC(StutterLevel, "stutter_level", WithDeviceInfo, LevelId, StutterRate);
METRIC(StutterLoadToInteractive, "stutter_load_to_interactive", WithDeviceInfo, StutterRate);
METRIC(ToActivity, "to_activity", WithDeviceInfo, AvgFrameTime, Defcon, GameActionId, MaxFrameTime, MemUsage);

// The login funnel's metrics send their confirmation method only when it isn't empty.

struct PerformanceMetricLoginFunnel : PerformanceMetricWithLoginFunnel {
    MetricText ConfirmationMethod;

    std::string Metric() const override { return "login_funnel"; }
    engine::ValueMap ToJson() const override;
};

struct PerformanceMetricLoginFunnelFailure : PerformanceMetricWithLoginFunnel {
    MetricText ErrorMessage, ConfirmationMethod;

    std::string Metric() const override { return "login_funnel_failure"; }
    engine::ValueMap ToJson() const override;
};

#undef METRIC
#undef METRIC_BASE
#undef METRIC_MEMBERS
#undef METRIC_NAME

}    // namespace Vantor::Orvik::Services::Log
