#pragma once
#include "analytics/hooks/HookArgs.h"
#include "analytics/state/Checks.h"
#include "engine/base/event.h"

namespace Vantor::Metrics::Analytics {

// Lets other code watch what the package does. A subscriber's exception is dropped; those after it miss the event.
class AnalyticsHooksBase {
public:
    template <class Args> using Hook = engine::SharedEvent<const Args&>;

    virtual ~AnalyticsHooksBase() = default;
    void Dispose() { _disposed = true; }

    Hook<AppStartedEventArgs> AppStarted;
    Hook<AppShutdownEventArgs> AppShutdown;
    Hook<AppPausedEventArgs> AppPaused;
    Hook<AppResumedEventArgs> AppResumed;
    Hook<UserAuthenticatedEventArgs> UserAuthenticated;
    Hook<SetGameLanguageEventArgs> SetGameLanguage;
    Hook<StartInteractiveEventArgs> StartInteractive;
    Hook<StopInteractiveEventArgs> StopInteractive;
    Hook<HeartBeatEventArgs> HeartBeat;
    Hook<TrackFrameTimeEventArgs> TrackFrameTime;
    Hook<RecordedEventArgs> RecordedEvent;
    Hook<DiscardedRecordedEventArgs> DiscardedRecordedEvent;
    Hook<CodeFlowEventArgs> CodeFlow;
    Hook<MissingCodeFlowEventArgs> MissingCodeFlow;
    Hook<SuccessfulPurchaseEventArgs> SuccessfulPurchase;
    Hook<RenewSessionEventArgs> RenewSession;
    Hook<CrashEventArgs> Crash;
    Hook<LevelUpEventArgs> LevelUp;
    Hook<FtueCompletedEventArgs> FtueCompleted;
    Hook<TutorialCompletedEventArgs> TutorialCompleted;
    Hook<UserRegisteredEventArgs> UserRegistered;
    Hook<CountEventArgs> Count;
    Hook<GameActionEventArgs> GameAction;
    Hook<LocalNotificationScheduledEventArgs> LocalNotificationScheduled;
    Hook<LocalNotificationCanceledEventArgs> LocalNotificationCanceled;
    Hook<LocalNotificationClickedEventArgs> LocalNotificationClicked;
    Hook<PushNotificationClickedEventArgs> PushNotificationClicked;
    Hook<GameEconomyActionEventArgs> GameEconomyAction;

protected:
    bool _disposed = false;
};

// The package's side of the hooks: RaiseLevelUp(level) takes the fields of LevelUpEventArgs, in their order.
class AnalyticsHooks : public AnalyticsHooksBase {
public:
#define RAISE_AS(Name, hook) \
    template <class... Fields> void Name(const Fields&... fields) const { Raise(hook, #Name, fields...); }
#define RAISE(hook) RAISE_AS(Raise##hook, hook)
    RAISE(AppStarted)
    RAISE(AppShutdown)
    RAISE(AppPaused)
    RAISE(AppResumed)
    RAISE(UserAuthenticated)
    RAISE(SetGameLanguage)
    RAISE(StartInteractive)
    RAISE(StopInteractive)
    RAISE(HeartBeat)
    RAISE(TrackFrameTime)
    RAISE(RecordedEvent)
    RAISE(CodeFlow)
    RAISE(SuccessfulPurchase)
    RAISE(RenewSession)
    RAISE(Crash)
    RAISE(LevelUp)
    RAISE(FtueCompleted)
    RAISE(TutorialCompleted)
    RAISE(UserRegistered)
    RAISE_AS(RaiseCountPerformed, Count)
    RAISE(GameAction)
    RAISE(LocalNotificationScheduled)
    RAISE(LocalNotificationCanceled)
    RAISE(LocalNotificationClicked)
    RAISE(PushNotificationClicked)
    RAISE(GameEconomyAction)
#undef RAISE
#undef RAISE_AS

    void RaiseDiscardedRecordedEvent(GamePhase phase, const std::string& userData, const std::string& name,
                                     const std::string& eventUserData) const {
        Raise(DiscardedRecordedEvent, "RaiseDiscardedRecordedEvent",
              RecordedEventArgs{phase, userData, name, eventUserData, {}, /*Discarded=*/true});
    }
    void RaiseMissingCodeFlow(GamePhase phase, const std::string& userData, const std::string& name,
                              const std::string& flowUserData) const {
        Raise(MissingCodeFlow, "RaiseMissingCodeFlow",
              CodeFlowEventArgs{phase, userData, name, flowUserData, CodeFlowState::Missing, {}});
    }

private:
    template <class Args, class... Fields>
    void Raise(const Hook<Args>& hook, const char* name, const Fields&... fields) const {
        if (Preconditions::False(_disposed, "AnalyticsHooks was already disposed when calling {0}()", name) &&
            hook.HasHandlers())
            Guarded([&] { hook.Raise(Args{fields...}); });
    }
};

}    // namespace Vantor::Metrics::Analytics
