/*
 * Starts the native SDK and turns its text messages into the static events of AdsRunner. A message
 * arrives with its type at RaiseEventForNativeMessage, which splits it at colons or parses it and
 * raises the matching event. Messages with too few fields are dropped without a log line.
 * Impression data is also saved to the preferences on its way to the listeners. The NamesOf tables
 * supply the texts for the enums, both for reading messages and for calls to the native side.
 */
#include "ads/runner/AdsRunner.h"

#include "ads/runner/NativeMessageReceiver.h"
#include "core_runtime/json/Json.h"
#include "engine/base/console.h"
#include "engine/base/text.h"
#include "engine/storage/preferences.h"

namespace Vantor::Ads::Engine {

namespace {

// Exactly `count` fields, of which the last keeps any further colons. Empty when there are fewer.
std::vector<std::string> SplitInto(std::size_t count, const std::string& message) {
    std::vector<std::string> fields = engine::Split(message, ":");
    if (fields.size() < count) return {};
    // Puts the surplus parts back together before resize cuts them off. With count 2, "gam:a:b"
    // splits into three parts, the second becomes "a:b", and resize leaves "gam" and "a:b".
    fields[count - 1] = engine::Join({fields.begin() + static_cast<std::ptrdiff_t>(count) - 1, fields.end()}, ":");
    fields.resize(count);
    return fields;
}

// Compares the name with the table of NamesOf, matching case exactly. A name outside the three
// listed gives unknown.
AdsRunner::SDK getSdk(const std::string& name) {
    using enum AdsRunner::SDK;
    for (const AdsRunner::SDK sdk : {admob, gam, helium})
        if (name == engine::EnumName(sdk)) return sdk;
    return unknown;
}

// The message is the SDK's name, a colon and free text: "helium:error:7" raises the event with
// helium and "error:7". Without a colon there is one field too few and nothing is raised.
void RaiseSdkEvent(const AdsRunner::SdkEvent& event, const std::string& message) {
    if (const auto fields = SplitInto(2, message); !fields.empty()) event.Raise(getSdk(fields[0]), fields[1]);
}

void PersistRevenueDetailsInPlayerPref(const AdImpressionDetails& impression, const AdRevenueDetails& revenue) {
    // The slot type may come as a word in any case or as the number "1"; other values count as
    // full screen.
    const bool isBanner = engine::EqualsIgnoringCase(impression.slotType, "banner") || impression.slotType == "1";
    // Stores a map with a single entry, from impression id to revenue text. Each save replaces the
    // previous one under the same key, so banner and full-screen revenue do not overwrite each
    // other.
    engine::preferences.SetText(
        isBanner ? AdsRunner::BannerRevenueDataKey : AdsRunner::FullScreenRevenueDataKey,
        Core::JsonUtil::Json::Serialize(engine::ValueMap{{impression.impressionId, revenue.ToString()}}));
    engine::preferences.Save();
}

void RaiseImpressionData(const std::string& message) {
    // Without listeners the message is neither parsed nor saved.
    if (!AdsRunner::DidTrackImpressionData.HasHandlers()) return;
    const AdImpressionData data(message);
    // Both halves are needed: the impression gives the key and slot type, the revenue gives the
    // value.
    if (!data.GetAdImpressionDetails() || !data.GetAdRevenueDetails()) return;
    // Saved before the event, so listeners already find this impression's revenue in the
    // preferences.
    PersistRevenueDetailsInPlayerPref(*data.GetAdImpressionDetails(), *data.GetAdRevenueDetails());
    AdsRunner::DidTrackImpressionData.Raise(data);
}

}    // namespace

// The unnamed parameter only selects the overload. The table is built on the first call and lives
// until the program ends, which keeps the returned reference valid.
const engine::EnumNames& NamesOf(AdsRunner::SDK) {
    using enum AdsRunner::SDK;
    static const auto names = engine::MakeEnumNames<AdsRunner::SDK>(
        {{unknown, "unknown"}, {helium, "helium"}, {gam, "gam"}, {admob, "admob"}});
    return names;
}

const engine::EnumNames& NamesOf(AdsRunner::Mediator) {
    using enum AdsRunner::Mediator;
    static const auto names =
        engine::MakeEnumNames<AdsRunner::Mediator>({{gam, "gam"}, {helium, "helium"}, {admob, "admob"}});
    return names;
}

const engine::EnumNames& NamesOf(AdsRunner::NuvoEnvironment) {
    using enum AdsRunner::NuvoEnvironment;
    static const auto names =
        engine::MakeEnumNames<AdsRunner::NuvoEnvironment>({{staging, "staging"}, {production, "production"}});
    return names;
}

void AdsRunner::Start(std::shared_ptr<PeloraContext> context, const std::string& appId, std::int32_t clientId,
                      const AdClientConfigOptions& options, const std::string& appVersion) {
    // A null context is replaced by a fresh one, because its UserContext and Handle are used
    // below.
    if (!context) context = std::make_shared<PeloraContext>();
    // Added before the start, so the native side has the version when it starts with this context.
    context->UserContext->AddCustomTargetingParameter({SDKVersionKey, SDKVersion});
    // The receiver must exist before the SDK starts, or its first messages would have no node to
    // arrive at.
    NativeMessageReceiver::CreateOnce();
    NativeInterface::StartAdsRunner(context->Handle, appId, clientId, options.Handle, appVersion);
    engine::console.Plain("PELORA SDK version: " + Version().value_or(""));
}

void AdsRunner::SetEnvironment(NuvoEnvironment environment) {
    NativeInterface::SetEnvironment(engine::EnumName(environment));
}

void AdsRunner::SetDefaultMediator(Mediator defaultMediator) {
    NativeInterface::SetDefaultMediator(engine::EnumName(defaultMediator));
}

// Keeps a copy for the getter, which answers without a native call.
void AdsRunner::SetMemoryThresholdEnabled(bool enabled) {
    _memoryThresholdEnabled = enabled;
    NativeInterface::SetMemoryThresholdEnabled(enabled);
}

void AdsRunner::SetMemoryThreshold(std::int64_t threshold) {
    _memoryThreshold = threshold;
    NativeInterface::SetMemoryThreshold(threshold);
}

void AdsRunner::RaiseEventForNativeMessage(const std::string& message, NativeMessageType type) {
    using Type = NativeMessageType;
    switch (type) {
        case Type::SessionStartSuccess: return RaiseSdkEvent(SessionStartSuccess, message);
        case Type::SessionStartFailure: return RaiseSdkEvent(SessionStartFailure, message);
        case Type::MediatorSdkInitializationFinished: return RaiseSdkEvent(MediatorSdkInitializationFinished, message);
        case Type::RequestIDFATrackingAuthorizationCompletion:
            return RequestIDFATrackingAuthorizationCompletion.Raise(message);
        case Type::DidTrackImpression:
            // The message is the source, a colon and the JSON. Splitting into two keeps the colons
            // inside the JSON, and the fields are swapped because the event takes the JSON first.
            if (const auto fields = SplitInto(2, message); !fields.empty())
                DidTrackImpression.Raise(fields[1], fields[0]);
            return;
        case Type::DidTrackImpressionData: return RaiseImpressionData(message);
        case Type::MakeTrackCall:
            // The eight fields follow the member order of TrackCall, so reordering that struct
            // would mix them up. In "c:k:p:x:f:g:5:m:n" the value is "5" and the milestone takes
            // the rest, "m:n".
            if (const auto fields = SplitInto(8, message); !fields.empty())
                MakeTrackCall.Raise(
                    {fields[0], fields[1], fields[2], fields[3], fields[4], fields[5], fields[6], fields[7]});
            return;
    }
}

}    // namespace Vantor::Ads::Engine
