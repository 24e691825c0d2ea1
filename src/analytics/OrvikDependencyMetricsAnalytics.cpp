/*
 * Registers with the dependency kit how the analytics objects are made and wires the service to
 * the events it lives on. Settings feed the shared state and the sampler; shared state and hooks
 * feed the telemetry; MakeService joins them with the service client. Two decorators then
 * subscribe the service to the client's Ready event and to the heartbeat. Both subscriptions are
 * cancelled through the kit's dispose callback for the service.
 */
#include "analytics/OrvikDependencyMetricsAnalytics.h"

#include "analytics/service/AnalyticsService.h"
#include "analytics/telemetry/AnalyticsTelemetry.h"
#include "core_runtime/dispatch/IHeartBeat.h"
#include "sdk_services/container/PackageDataManager.h"

namespace Vantor::Metrics::Analytics {

namespace {

using Kit = Core::Orvik::Initializer;
using Service = std::shared_ptr<AnalyticsServiceBase>;
using Core::Platform::DeviceInfoBase, Vantor::Orvik::Services::Common::ServiceClientBase;

// The result may be null when the settings fail their checks; MakeSharedState tests for that.
std::shared_ptr<AnalyticsSettings> MakeSettings(Kit& kit) {
    const auto application = kit.Get<Core::OrvikSettings>();
    return AnalyticsSettings::Builder(application->AppId, application->AppVersion, *kit.Get<DeviceInfoBase>()).Build();
}

std::shared_ptr<SharedState> MakeSharedState(Kit& kit) {
    const auto settings = kit.Get<AnalyticsSettings>();
    if (!settings) throw std::invalid_argument("the analytics settings have failed their checks");
    return std::make_shared<SharedState>(settings, kit.Get<Track::TrackServiceBase>(),
                                         kit.Get<Core::Util::PreferencesBase>(), kit.Get<DeviceInfoBase>());
}

Service MakeService(Kit& kit) {
    // The members are initialised in the order written, so SharedState comes first: its factory
    // rejects null settings before the sampler's factory reads TrackNonCritical through them.
    return std::make_shared<AnalyticsService>(AnalyticsService::Setup{.SharedState = kit.Get<SharedState>(),
                                                                      .Hooks = kit.Get<AnalyticsHooks>(),
                                                                      .Sampler = kit.Get<AnalyticsSampler>(),
                                                                      .Telemetry = kit.Get<AnalyticsTelemetry>(),
                                                                      .ServiceClient = kit.Get<ServiceClientBase>()},
                                              *kit.Get<Core::Util::IApplicationLifecycleConsumer>());
}

// The container ends the subscription before it disposes the service.
std::shared_ptr<engine::Subscription> SubscriptionOfService(Kit& kit) {
    const auto subscription = std::make_shared<engine::Subscription>();
    // The callback holds its own copy of the pointer, which keeps the subscription object alive
    // after the decorator has returned.
    kit.OnDispose<AnalyticsServiceBase>([subscription] { subscription->Cancel(); });
    return subscription;
}

// Tells the service of the signed-in player once, at the first Ready that finds a session. The
// handler holds plain references and so doesn't own the service or the client; the cancel on
// disposal ends its use of them.
Service AuthenticateWhenReady(Kit& kit, Service service) {
    const auto client = kit.Get<ServiceClientBase>();
    const auto onReady = SubscriptionOfService(kit);
    *onReady = client->Ready.Subscribe([&service = *service, &client = *client, &onReady = *onReady] {
        // Without a session the subscription stays, so the next Ready gets another try.
        const auto session = client.Session();
        if (!session) return;    // an earlier handler has signed the player out
        // Cancelled before the service is told, so that a Ready raised during that call doesn't
        // authenticate a second time.
        onReady.Cancel();
        service.OnUserAuthenticated(session->Snid());
    });
    return service;
}

// Unlike the Ready handler, this one stays subscribed until the service is disposed.
Service FollowHeartBeat(Kit& kit, Service service) {
    *SubscriptionOfService(kit) =
        kit.Get<Core::Util::IHeartBeat>()->HeartBeat.Subscribe([&service = *service] { service.OnHeartBeat(); });
    return service;
}

}    // namespace

// A base type's factory asks the kit for the concrete type instead of making an object itself, so
// hooks, sampler and telemetry are each constructed in one place.
void OrvikDependencyMetricsAnalytics::Init(Core::Orvik::Builder& builder) {
    Core::PackageDataManager::AddPackage(PackageInfo::PackageName, PackageInfo::PackageVersion);
    builder.SetFactory<AnalyticsSettings>(MakeSettings);
    builder.SetFactory<SharedState>(MakeSharedState);
    builder.SetFactory<AnalyticsHooks>([](Kit&) { return std::make_shared<AnalyticsHooks>(); });
    builder.SetFactory<AnalyticsHooksBase>([](Kit& kit) { return kit.Get<AnalyticsHooks>(); });
    builder.SetFactory<AnalyticsSampler>(
        [](Kit& kit) { return std::make_shared<AnalyticsSampler>(kit.Get<AnalyticsSettings>()->TrackNonCritical); });
    builder.SetFactory<AnalyticsSamplerBase>([](Kit& kit) { return kit.Get<AnalyticsSampler>(); });
    builder.SetFactory<AnalyticsTelemetry>(
        [](Kit& kit) { return AnalyticsTelemetry::Create(kit.Get<SharedState>(), kit.Get<AnalyticsHooks>()); });
    builder.SetFactory<AnalyticsTelemetryBase>([](Kit& kit) { return kit.Get<AnalyticsTelemetry>(); });
    builder.SetFactory<AnalyticsServiceBase>(MakeService);
    builder.AddDecorator<AnalyticsServiceBase>(AuthenticateWhenReady);
    builder.AddDecorator<AnalyticsServiceBase>(FollowHeartBeat);
}

}    // namespace Vantor::Metrics::Analytics
