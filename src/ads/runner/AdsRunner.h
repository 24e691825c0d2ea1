/*
 * Offers the calls that control the native SDK and the events that report back from it. An
 * instance holds no data of its own: the events and the memory threshold settings are static, and
 * the rest is asked of NativeInterface on each call. Constructing a runner initializes the native
 * interface, and Start then launches the SDK with a context and options. Messages come back
 * through the static RaiseEventForNativeMessage, so listeners subscribe on the class and not on an
 * instance.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "ads/records/TrackContext.h"
#include "ads/runner/AdClientConfigOptions.h"
#include "ads/runner/PeloraContext.h"
#include "engine/base/enum_names.h"
#include "engine/base/event.h"

namespace Vantor::Ads::Engine {

// Starts and pauses the native SDK, and raises its messages that name no ad. All runners share one SDK.
class AdsRunner {
public:
    // The names for these values come from NamesOf. A new SDK also needs an entry there and in the
    // list that getSdk searches, or its messages report unknown.
    enum class SDK { unknown = 0, helium = 1, gam = 2, admob = 3 };
    enum class Mediator { gam = 0, helium = 1, admob = 2 };
    enum class NuvoEnvironment { staging = 0, production = 1 };
    // Says which event a message belongs to. NativeMessageReceiver fixes the value for each
    // operation, and RaiseEventForNativeMessage switches on it.
    enum class NativeMessageType {
        SessionStartSuccess,
        SessionStartFailure,
        MediatorSdkInitializationFinished,
        RequestIDFATrackingAuthorizationCompletion,
        DidTrackImpression,
        DidTrackImpressionData,
        MakeTrackCall
    };

    static constexpr const char *SDKVersion = "11.2.1", *SDKVersionKey = "client.engineVersion";
    // Keys of the engine's preferences; each holds the revenue of the last impression of its kind.
    static constexpr const char *BannerRevenueDataKey = "bannerRevenueData",
                                *FullScreenRevenueDataKey = "fullScreenRevenueData";

    using SdkEvent = engine::Event<SDK, const std::string&>;
    // Listeners get the SDK parsed from the message's first field and the remaining text
    // unchanged.
    static inline SdkEvent SessionStartSuccess, SessionStartFailure;
    static inline SdkEvent MediatorSdkInitializationFinished;    // ads can be loaded from here on
    static inline engine::Event<const std::string&> RequestIDFATrackingAuthorizationCompletion;
    static inline engine::Event<const std::string&, const std::string&> DidTrackImpression;    // JSON, source
    static inline engine::Event<const AdImpressionData&> DidTrackImpressionData;
    // The TrackCall is a temporary made for the raise, so a listener that needs it later must copy
    // it, for example into a TrackContext.
    static inline engine::Event<const TrackCall&> MakeTrackCall;

    AdsRunner() { NativeInterface::Initialize(); }

    void Start(std::shared_ptr<PeloraContext> context, const std::string& appId, std::int32_t clientId,
               const AdClientConfigOptions& options, const std::string& appVersion);
    std::optional<std::string> Version() const { return NativeInterface::Version(); }
    void SetEnvironment(NuvoEnvironment environment);
    void SetDefaultMediator(Mediator defaultMediator);
    void Pause() { NativeInterface::PauseAdsRunner(); }
    void Resume() { NativeInterface::ResumeAdsRunner(); }
    bool Started() const { return NativeInterface::StartedAdsRunner(); }
    bool Paused() const { return NativeInterface::PausedAdsRunner(); }
    void StartStandInAdLoad() { NativeInterface::StartStandInAdLoad(); }

    std::optional<AdImpressionDetails> GetLastBannerImpressionDetails() const {
        return NativeInterface::GetLastBannerImpressionDetails();
    }
    std::optional<AdImpressionDetails> GetLastFullScreenImpressionDetails() const {
        return NativeInterface::GetLastFullScreenImpressionDetails();
    }
    std::optional<VantorPrivacyPolicy> GetPrivacyPolicy() const { return NativeInterface::GetPrivacyPolicy(); }

    // Returns the value last set through this class, or false if none was set; the native side is
    // not asked. MemoryThreshold works alike and starts at 0.
    static bool MemoryThresholdEnabled() { return _memoryThresholdEnabled; }
    static void SetMemoryThresholdEnabled(bool enabled);
    static std::int64_t MemoryThreshold() { return _memoryThreshold; }
    static void SetMemoryThreshold(std::int64_t threshold);
    static void SetPeloraAppLoadId(std::int64_t appLoadId) { NativeInterface::SetPeloraAppLoadId(appLoadId); }

    static void RaiseEventForNativeMessage(const std::string& message, NativeMessageType type);

private:
    static inline bool _memoryThresholdEnabled = false;
    static inline std::int64_t _memoryThreshold = 0;
};

// Declared in the namespace of the enums, where argument-dependent lookup can find them.
const engine::EnumNames& NamesOf(AdsRunner::SDK);
const engine::EnumNames& NamesOf(AdsRunner::Mediator);
const engine::EnumNames& NamesOf(AdsRunner::NuvoEnvironment);

}    // namespace Vantor::Ads::Engine
