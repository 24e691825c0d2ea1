#pragma once
#include <string>
#include <vector>

#include "analytics/state/Checks.h"
#include "analytics/state/GamePhase.h"
#include "engine/base/event.h"

namespace Vantor::Metrics::Analytics {

struct SamplerBaseEventArgs {
    bool Tracked;    // the answer so far; the last subscriber that writes it decides
};
struct GameLanguageSamplerEventArgs : SamplerBaseEventArgs {};
struct LevelUpSamplerEventArgs : SamplerBaseEventArgs {};
struct FtueCompletedSamplerEventArgs : SamplerBaseEventArgs {};
struct TutorialCompletedSamplerEventArgs : SamplerBaseEventArgs {
    std::string TutorialName;
};
struct CountSamplerEventArgs : SamplerBaseEventArgs {
    std::string Counter;
    std::vector<std::string> Parameters;
};
struct GameActionSamplerEventArgs : SamplerBaseEventArgs {
    std::string GameAction;
    std::vector<std::string> Parameters;
};
struct LocalNotificationSamplerEventArgs : SamplerBaseEventArgs {
    std::string TemplateName;
};
struct PushNotificationSamplerEventArgs : SamplerBaseEventArgs {};
struct GameEconomyActionSamplerEventArgs : SamplerBaseEventArgs {
    std::string Currency, CategoryAndFeaturePath;
};
struct TrackFrameTimeSamplerEventArgs : SamplerBaseEventArgs {
    Analytics::GamePhase GamePhase;
    std::string UserData;
};
struct RecordedEventSamplerEventArgs : SamplerBaseEventArgs {
    Analytics::GamePhase GamePhase;
    std::string UserData, EventName;
};

// Lets other code decide, call by call, whether what isn't critical is tracked.
class AnalyticsSamplerBase {
public:
    template <class Args> using Question = engine::SharedEvent<Args&>;

    virtual ~AnalyticsSamplerBase() = default;
    void Dispose() { _disposed = true; }

    bool DefaultTrackNonCritical = true;
    Question<GameLanguageSamplerEventArgs> GameLanguage;
    Question<LevelUpSamplerEventArgs> LevelUp;
    Question<FtueCompletedSamplerEventArgs> FtueCompleted;
    Question<TutorialCompletedSamplerEventArgs> TutorialCompleted;
    Question<CountSamplerEventArgs> Count;
    Question<GameActionSamplerEventArgs> GameAction;
    Question<LocalNotificationSamplerEventArgs> LocalNotification;
    Question<PushNotificationSamplerEventArgs> PushNotification;
    Question<GameEconomyActionSamplerEventArgs> GameEconomyAction;
    Question<TrackFrameTimeSamplerEventArgs> TrackFrameTime;
    Question<RecordedEventSamplerEventArgs> RecordedEvent;

protected:
    bool _disposed = false;
};

// The package's side: ShouldTrackCount(counter, parameters) takes the fields of CountSamplerEventArgs, in their order.
class AnalyticsSampler : public AnalyticsSamplerBase {
public:
    explicit AnalyticsSampler(bool trackNonCritical) { DefaultTrackNonCritical = trackNonCritical; }

#define ASK_AS(Name, question) \
    template <class... Fields> bool Name(const Fields&... fields) const { return Ask(question, #Name, fields...); }
#define ASK(question) ASK_AS(ShouldTrack##question, question)
    ASK(GameLanguage)
    ASK(LevelUp)
    ASK(FtueCompleted)
    ASK(TutorialCompleted)
    ASK(Count)
    ASK(GameAction)
    ASK(LocalNotification)
    ASK(PushNotification)
    ASK(GameEconomyAction)
    ASK_AS(ShouldTrackFrameTime, TrackFrameTime)
    ASK(RecordedEvent)
#undef ASK
#undef ASK_AS

private:
    template <class Args, class... Fields>
    bool Ask(const Question<Args>& question, const char* name, const Fields&... fields) const {
        if (!Preconditions::False(_disposed, "AnalyticsSampler was already disposed when calling {0}()", name) ||
            !question.HasHandlers())
            return DefaultTrackNonCritical;
        Args arguments{{DefaultTrackNonCritical}, fields...};
        question.Raise(arguments);
        return arguments.Tracked;
    }
};

}    // namespace Vantor::Metrics::Analytics
