#pragma once
#include "tracking/events/TelvoRecord.h"

// Events about device and advertising ids, attribution, and the consent to tracking.
namespace Vantor::Orvik::Services::Track {

struct TelvoAdjustDeviceTracking : TelvoRecord<TelvoAssociate> {
    TELVO_EVENT(TelvoAdjustDeviceTracking, "associate.adjust_device_tracking", "1.0.3",
                {"attribute", "adjust_device_tracking"});
    enum class EDeviceIdType { Idfv, Idfa, Gpsadid, Aid, Duid };
    TELVO_TEXTS(EDeviceIdType, "idfv", "idfa", "gpsadid", "aid", "duid");
    TELVO_COPY(Adid, Value4);
    TELVO_COPY(DeviceId, Value1);
    TELVO_ENUM(DeviceIdType, Family, EDeviceIdType);
    TELVO_COPY(OsVersion, Kingdom);
    TELVO_COPY(Platform, Phylum);
    TELVO_COPY(AppVersion, Genus);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(DeviceModel, Class);
    TELVO_COPY(SnId, OverrideSnid);
};

struct TelvoAppsflyerDeviceTracking : TelvoRecord<TelvoAssociate> {
    TELVO_EVENT(TelvoAppsflyerDeviceTracking, "associate.appsflyer_device_tracking", "1.0.2",
                {"attribute", "appsflyer_device_tracking"});
    using EDeviceIdType = TelvoAdjustDeviceTracking::EDeviceIdType;
    TELVO_COPY(Afid, Value4);
    TELVO_COPY(DeviceId, Value1);
    TELVO_ENUM(DeviceIdType, Family, EDeviceIdType);
    TELVO_COPY(OsVersion, Kingdom);
    TELVO_COPY(Platform, Phylum);
    TELVO_COPY(AppVersion, Genus);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(DeviceModel, Class);
    TELVO_COPY(SnId, OverrideSnid);
};

struct TelvoAppsflyerInitialization : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoAppsflyerInitialization, "count.appsflyer_initialization", "1.0.0",
                {"counter", "appsflyer_initialization"});
    enum class EAction { Initialize, Bypass };
    TELVO_TEXTS(EAction, "initialize", "bypass");
    TELVO_ENUM(Action, Kingdom, EAction);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(PlayerId, PlayerId);
};

struct TelvoGoogleAid : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoGoogleAid, "count.google_aid", "1.0.0", {"counter", "google_aid"});
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(GoogleAid, Kingdom);
};

struct TelvoIdfa : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoIdfa, "count.idfa", "1.0.0", {"counter", "idfa"});
    TELVO_COPY(Idfa, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoIdfv : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoIdfv, "count.idfv", "1.0.0", {"counter", "idfv"});
    TELVO_COPY(Idfv, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoIosAdnetworkAttributionRegistration : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoIosAdnetworkAttributionRegistration, "count.ios_adnetwork_attribution_registration", "1.0.0",
                {"counter", "count.ios_adnetwork_attribution_registration"});
    TELVO_COPY(AppInstallTs, Class);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(IosAdAttributionInstallCallCount, Value);
    TELVO_COPY(IosClientId, ClientId);
};

struct TelvoIosAppAdCv : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoIosAppAdCv, "count.ios_app_ad_cv", "1.0.0", {"counter", "count.ios_app_ad_cv"});
    TELVO_COPY(ConversionValue, Value);
    TELVO_COPY(InstallTime, Class);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(PlayerId, PlayerId);
};

struct TelvoIosAttConsentCapture : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoIosAttConsentCapture, "count.ios_att_consent_capture", "1.0.0",
                {"counter", "count.ios_att_consent_capture"});
    enum class EAttAuthStatus { NotDetermined, Authorized, Denied, Restricted };
    TELVO_TEXTS(EAttAuthStatus, "notDetermined", "authorized", "denied", "restricted");
    enum class EAttSurface { InApp, OutApp };
    TELVO_TEXTS(EAttSurface, "in_app", "out_app");
    TELVO_COPY(AppInstallTs, Class);
    TELVO_ENUM(AuthorizationStatus, Kingdom, EAttAuthStatus);
    TELVO_ENUM(Surface, Phylum, EAttSurface);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(IosClientId, ClientId);
};

struct TelvoIosAttConsentUpdate : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoIosAttConsentUpdate, "count.ios_att_consent_update", "1.0.0",
                {"counter", "count.ios_att_consent_update"});
    using EAttAuthStatus = TelvoIosAttConsentCapture::EAttAuthStatus;
    using EAttSurface = TelvoIosAttConsentCapture::EAttSurface;
    TELVO_COPY(AppInstallTs, Class);
    TELVO_ENUM(AuthorizationStatus, Kingdom, EAttAuthStatus);
    TELVO_ENUM(Surface, Phylum, EAttSurface);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(IosClientId, ClientId);
};

struct TelvoWindowsAid : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoWindowsAid, "count.windows_aid", "1.0.1", {"counter", "windows_aid"});
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(WindowsAid, Kingdom);
    TELVO_COPY(WindowsReferrer, Phylum);
};

struct TelvoWindowsLat : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoWindowsLat, "count.windows_lat", "1.0.0", {"counter", "count.windows_lat"});
    enum class EConsentSurface { InApp, OutApp };
    TELVO_TEXTS(EConsentSurface, "in_app", "out_app");
    TELVO_COPY(AppInstallTs, Class);
    TELVO_COPY(ConsentAuthStatus, Kingdom);
    TELVO_ENUM(ConsentSurface, Phylum, EConsentSurface);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(ClientId, ClientId);
};

// Convert the platform's consent texts. An unknown one gives NotDetermined or InApp.
namespace TelvoIosAppTrackingTransparencyEvent {

inline auto ConsentCaptureAuthStatus(std::string_view authorizationStatus) {
    using Record = TelvoIosAttConsentCapture;
    return MemberIn<Record::EAttAuthStatus>(Record::EAttAuthStatusMap, authorizationStatus);
}
inline auto ConsentCaptureSurface(std::string_view surface) {
    using Record = TelvoIosAttConsentCapture;
    return MemberIn<Record::EAttSurface>(Record::EAttSurfaceMap, surface);
}
inline auto ConsentUpdateAuthStatus(std::string_view status) { return ConsentCaptureAuthStatus(status); }
inline auto ConsentUpdateSurface(std::string_view surface) { return ConsentCaptureSurface(surface); }

}    // namespace TelvoIosAppTrackingTransparencyEvent

}    // namespace Vantor::Orvik::Services::Track
