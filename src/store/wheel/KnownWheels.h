#pragma once
#include <memory>

#include "engine/motion/tween.h"
#include "shell/events/EventAwaiter.h"
#include "shell/events/KnownState.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/utils/TaskResult.h"
#include "store/models/FortuneWheelData.h"
#include "store/models/FortuneWheelUserData.h"

namespace Tessaro {

struct IOptimizationService;
class IPrefs;

// All wheels, and what the signed-in player may do with them, as the backend tells it. After the first request it asks
// again by itself whenever a super wheel begins or ends, every four seconds while none is in sight, after a reconnect,
// and on a new day: then each client first waits for a while of its own, as the backend couldn't answer all at once.
class KnownWheels : public EventAwaiter {
public:
    using Answer = TaskResult<std::shared_ptr<FortuneWheelUserData>>;

    explicit KnownWheels(IServiceLocator& locator);

    engine::Event<> OnUpdated;

    const FortuneWheelData::Wheels& OfType(WheelType type) const;
    const FortuneWheelUserData& Player() const { return *_player; }
    bool IsKnown() const { return _isKnown; }            // the signed-in player's state
    bool IsFresh() const { return _state.IsFresh(); }    // answered last time, and nothing paid or claimed since

    engine::Task<Answer> Ask();
    engine::Task<Answer> AskAnew();           // after a payment or a claim
    void TakeOutSpin(std::int64_t spinId);    // until the backend tells of it again
    void Forget();                            // who waits gets no answer

private:
    engine::Task<Failure> Request();
    engine::Task<Answer> AnswerAfter(engine::Task<bool> request);
    engine::Task<> Tell(engine::Task<bool> request);
    void ApplyExperiment();
    void ScheduleNextLook();
    void OnReconnected();

    IServiceLocator& _locator;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<ITimingManager> _timing;
    const std::shared_ptr<IOptimizationService> _experiments;
    const std::shared_ptr<FortuneWheelData> _wheels;
    const std::shared_ptr<FortuneWheelUserData> _player = std::make_shared<FortuneWheelUserData>();

    bool _isKnown = false;
    Failure _failure;                                     // of the last request
    std::optional<engine::TaskSource<Answer>> _answer;    // while somebody waits
    KnownState _state;
    engine::DelayedCall _nextLook;
    engine::Subscription _onAssignments, _onAuthenticated;
};

}    // namespace Tessaro
