#pragma once
#include "tracking/events/TelvoRecord.h"

// Events about the build, the platform and the app-load ids.
namespace Vantor::Orvik::Services::Track {

// Base of the records of the cold and the warm app-load id.
class TelvoAppLoadIdRecord : public TelvoRecord<TelvoCount> {
public:
    TELVO_COPY(AppLoadId, AppLoadId);
    void SetAction(const Api::AnyText& action) {
        if (_analyticsTriggered) _baseEvent.SetKingdom(action);
        else _baseEvent.SetPhylum(action);
    }

protected:
    using Front = TelvoAppLoadIdRecord;
    using TelvoRecord::TelvoRecord;

    bool _analyticsTriggered = false;
};

struct TelvoClientBuildVersion : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientBuildVersion, "count.client_build_version", "1.0.0", {"counter", "client_build_version"});
    TELVO_COPY(ClientBuildVersion, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoClientMake : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientMake, "count.client_make", "1.0.0", {"counter", "client_make"});
    TELVO_COPY(ClientMake, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoClientMemory : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientMemory, "count.client_memory", "1.0.0", {"counter", "client_memory"});
    TELVO_COPY(ClientMemory, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoClientModel : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientModel, "count.client_model", "1.0.0", {"counter", "client_model"});
    TELVO_COPY(Model, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoClientModelVersion : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientModelVersion, "count.client_model_version", "1.0.0", {"counter", "client_model_version"});
    TELVO_COPY(ClientModelVersion, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoClientNetworkCarrier : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientNetworkCarrier, "count.client_network_carrier", "1.0.0",
                {"counter", "client_network_carrier"});
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(ClientNetworkCarrier, Kingdom);
};

struct TelvoClientNetworkConnection : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientNetworkConnection, "count.client_network_connection", "1.0.0",
                {"counter", "client_network_connection"});
    TELVO_COPY(ClientNetworkConnection, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoClientOperationMode : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientOperationMode, "count.client_operation_mode", "1.0.0",
                {"counter", "count.client_operation_mode"});
    TELVO_COPY(Mode, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoClientOsVersion : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientOsVersion, "count.client_os_version", "1.0.2", {"counter", "client_os_version"});
    TELVO_COPY(ClientOsVersion, Phylum);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(ClientOs, Kingdom);
};

struct TelvoClientPlatform : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoClientPlatform, "count.client_platform", "1.0.0", {"counter", "client_platform"});
    TELVO_COPY(ClientPlatform, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoColdAppLoadCounter : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoColdAppLoadCounter, "count.cold_app_load_counter", "1.0.0", {"counter", "cold_app_load_counter"});
    TELVO_COPY(ColdAppLoadCounter, Value);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoColdAppLoadId : TelvoAppLoadIdRecord {
    TELVO_EVENT(TelvoColdAppLoadId, "count.cold_app_load_id", "1.0.0", {"counter", "cold_app_load_id"});
    explicit TelvoColdAppLoadId(bool analyticsTriggered) : TelvoColdAppLoadId() {
        _analyticsTriggered = analyticsTriggered;
    }
    TELVO_COPY(ColdAppLoadId, Value);
};

struct TelvoWarmAppLoadCounter : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoWarmAppLoadCounter, "count.warm_app_load_counter", "1.0.0", {"counter", "warm_app_load_counter"});
    TELVO_COPY(WarmAppLoadCounter, Value);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoWarmAppLoadId : TelvoAppLoadIdRecord {
    TELVO_EVENT(TelvoWarmAppLoadId, "count.warm_app_load_id", "1.0.0", {"counter", "warm_app_load_id"});
    explicit TelvoWarmAppLoadId(bool analyticsTriggered) : TelvoWarmAppLoadId() {
        _analyticsTriggered = analyticsTriggered;
    }
    TELVO_COPY(WarmAppLoadId, Value);
};

struct TelvoServerLoadId : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoServerLoadId, "count.server_load_id", "1.0.0", {"counter", "server_load_id"});
    TELVO_COPY(ServerLoadId, Value);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoTimeZone : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoTimeZone, "count.time_zone", "1.0.0", {"counter", "time_zone"});
    TELVO_COPY(TimeZone, Kingdom);
    TELVO_COPY(AppLoadId, AppLoadId);
};

struct TelvoUserAgent : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoUserAgent, "count.user_agent", "1.0.0", {"counter", "user_agent"});
    TELVO_COPY(Locale, Family);
    TELVO_COPY(OperatingSystem, Class);
    TELVO_COPY(UserAgent, Genus);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(Browser, Kingdom);
    TELVO_COPY(BrowserVersion, Phylum);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(PlayerId, PlayerId);
};

struct TelvoPackageVersion : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoPackageVersion, "count.package_version", "1.0.1", {"counter", "count.package_version"});
    enum class ESdkType { Orvik, Sdk3p };
    TELVO_TEXTS(ESdkType, "orvik", "sdk_3p");
    TELVO_COPY(PackageName, Genus);
    TELVO_COPY(PackageVersion, Phylum);
    TELVO_ENUM(SdkType, Family, ESdkType);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(Language, Class);
};

struct TelvoOrvikRelease : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoOrvikRelease, "count.orvik_release", "1.0.0", {"counter", "orvik_release"});
    enum class EPackageLanguage { CSharp, CPlusPlus };
    TELVO_TEXTS(EPackageLanguage, "c_sharp", "c_plus_plus");
    TELVO_ENUM(PackageLanguage, Kingdom, EPackageLanguage);
    TELVO_COPY(PackageVersion, Phylum);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(IndividualPackageDetails, Genus);
};

}    // namespace Vantor::Orvik::Services::Track
