#include "store/wheel/KnownWheels.h"

#include <algorithm>
#include <utility>

#include "engine/base/clock.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "store/wheel/WheelOffers.h"
#include "web_api/events/bonus/FortuneWheelEvent.h"
#include "web_api/events/bonus/FortuneWheelUserEvent.h"

namespace Tessaro {

static std::shared_ptr<FortuneWheelData> LoadStoredWheels(const IPrefs& prefs) {
    auto data = prefs.GetReadableData<std::shared_ptr<FortuneWheelData>>(Constants::FortuneWheelDataChecksumKey);
    if (!data) data = std::make_shared<FortuneWheelData>();
    data->Fill(data->Checksum, data->FreeWheels, data->SuperWheels);
    return data;
}

// In one of its first minutes, but not before the backend's clock has reached it.
static engine::TimeSpan UntilNewDay(engine::DateTime now) {
    return engine::TimeSpan::FromDays(1) - now.TimeOfDay() +
           engine::TimeSpan::FromSeconds(engine::random.Between(1, 300));
}

KnownWheels::KnownWheels(IServiceLocator& locator)
    : _locator(locator)
    , _prefs(locator.Require<IPrefs>())
    , _timing(locator.Require<ITimingManager>())
    , _experiments(locator.Require<IOptimizationService>())
    , _wheels(LoadStoredWheels(*_prefs))
    , _state(_timing, [this] { return Request(); })
    , _onAssignments(_experiments->OnAssignmentsReady.Subscribe([this] {
        ApplyExperiment();
        if (_isKnown) OnUpdated.RaiseGuarded();
    }))
    , _onAuthenticated(locator.Require<UserModel>()->OnAuthenticated.Subscribe([this] {
        if (_isKnown) OnReconnected();
    })) {}

const FortuneWheelData::Wheels& KnownWheels::OfType(WheelType type) const {
    return type == WheelType::Free ? _wheels->FreeWheels : _wheels->SuperWheels;
}

void KnownWheels::ApplyExperiment() {
    for (const auto& wheel : _wheels->SuperWheels) wheel->PriceType = SuperWheelPriceType(*_experiments);
}

engine::Task<KnownWheels::Answer> KnownWheels::Ask() { return AnswerAfter(_state.Ask()); }
engine::Task<KnownWheels::Answer> KnownWheels::AskAnew() { return AnswerAfter(_state.AskAnew()); }

engine::Task<KnownWheels::Answer> KnownWheels::AnswerAfter(engine::Task<bool> request) {
    if (_answer) return _answer->Task();
    const auto task = _answer.emplace().Task();
    engine::ReportIfFails(Tell(std::move(request)));
    return task;
}

// `_answer` is cleared first: whoever hears of the end may ask again at once.
engine::Task<> KnownWheels::Tell(engine::Task<bool> request) {
    co_await request;
    if (const auto source = std::exchange(_answer, std::nullopt))
        source->SetResult(_failure ? Answer(*_failure) : Answer(_player));
}

// The player's state is kept aside until the wheels that it speaks of are there.
engine::Task<KnownWheels::Failure> KnownWheels::Request() {
    const auto player = std::make_shared<FortuneWheelUserData>();
    _failure = co_await Execute(std::make_shared<FortuneWheelUserEvent>(_locator, player));
    if (!_failure && !player->Checksum.empty() && player->Checksum != _wheels->Checksum) {
        _failure = co_await Execute(std::make_shared<FortuneWheelEvent>(_locator, _wheels));
        if (!_failure && _wheels->CanBeSaved()) _prefs->SetData(Constants::FortuneWheelDataChecksumKey, _wheels);
    }
    if (_failure) co_return _failure;
    ApplyExperiment();
    if (_state.IsOutdated()) co_return nullptr;    // a later answer follows
    _isKnown = true;
    static_cast<FortuneWheelUserState&>(*_player) = *player;
    ScheduleNextLook();
    Logger::Info("FortuneWheelService OnUserDataUpdated");
    OnUpdated.RaiseGuarded();
    co_return nullptr;
}

// What was known may be spent or collected on another device.
void KnownWheels::OnReconnected() {
    _isKnown = false;
    _player->Clear();
    engine::ReportIfFails(_state.AskAnew());
}

void KnownWheels::ScheduleNextLook() {
    constexpr double secondsAfterChange = 1, secondsWithoutOne = 4;
    const engine::DateTime utc = engine::clock.UtcNow(), now = InTurkishTime(utc);
    const engine::TimeSpan change =
        (_player->IsSuperWheelActive() ? _player->SuperWheelEndDate : _player->SuperWheelStartDate) - now;
    const engine::TimeSpan next = change > engine::TimeSpan::Zero()
                                      ? change + engine::TimeSpan::FromSeconds(secondsAfterChange)
                                      : engine::TimeSpan::FromSeconds(secondsWithoutOne);
    // The backend's days may begin in Turkish time or in UTC.
    _nextLook = _timing->SetDelayed(std::min({next, UntilNewDay(now), UntilNewDay(utc)}),
                                    [this] { engine::ReportIfFails(_state.Ask()); });
}

void KnownWheels::TakeOutSpin(std::int64_t spinId) {
    std::erase_if(_player->UnclaimedWheels, [&](const ClaimableWheel& spin) { return spin.Id == spinId; });
}

void KnownWheels::Forget() {
    EndTasks();
    _state.Forget();
    _nextLook.Cancel();
    _answer.reset();
    _isKnown = false;
    _player->Clear();
}

}    // namespace Tessaro
