/*
 * Decides from the experiment's settings and the stored answer whether a player must pass the age
 * gate, and keeps the lock-out of one who is too young. CheckAgeGateAvailable has to come first:
 * it fetches the timer manager, reads _data and sets _state. An answer then goes through
 * SetAttributes, which stores it, and SetState, which either approves or begins the cooldown. The
 * end of the cooldown is stored as a time, and the running timer only mirrors it.
 */
#include "web_api/age_gate/AgeGateService.h"

#include <algorithm>

#include "analytics/game/ITrackService.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/saturating.h"
#include "sdk_services/game/IOptimizationService.h"
#include "shell/events/ITimerManager.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "web_api/models/VantorModel.h"

namespace Tessaro {

namespace AgeKeys = Constants::AgeGate;

static constexpr char CooldownTimerKey[] = "AgeGateCooldown";
static constexpr std::int64_t NothingStored = -1;

static std::int64_t UnixSecondsNow() { return engine::clock.UtcNow().ToUnixSeconds(); }

AgeGateService::AgeGateService(IServiceLocator& locator)
    : _locator(locator)
    , _optimizationService(locator.Require<IOptimizationService>())
    , _prefs(locator.Require<IPrefs>())
    , _vantorModel(locator.Require<VantorModel>())
    , _trackService(locator.Require<ITrackService>()) {}

std::string AgeGateService::Kesh() const { return std::to_string(_vantorModel->Kesh.Value()); }

// Kesh is read anew for each key, so nothing here has to be reset when its value changes.
std::string AgeGateService::Key(const char* pattern) const { return engine::Format(pattern, Kesh()); }

// --- whether to ask

bool AgeGateService::CheckAgeGateAvailable() {
    _timerManager = _locator.Require<ITimerManager>();
    // Ends the countdown of an earlier check, whose ticks would otherwise go on while the state is
    // decided anew.
    StopTimer();
    _data = ReadExperiment();
    _state = Decide();
    if (_state == AgeGateState::Approved) {
        OnAgeGateDataFailed.Raise();
        return false;
    }
    // Raised before the countdown starts, so the request to show the gate precedes the ticks of
    // this countdown.
    OnAgeGateShowRequired.Raise();
    if (_state == AgeGateState::NotApprovedAndWaiting) StartCountdown();
    return true;
}

// No result means no gate: IsAgeGateShownRequired is then false and Decide approves.
std::optional<AgeGateData> AgeGateService::ReadExperiment() const try {
    const auto assignment = _optimizationService->GetAssignment(Constants::Optimization::AgeGateExperiment);
    if (!assignment || assignment->Variables.empty()) {
        _trackService->Track({.Counter = "compliance_age_gate_error", .Kingdom = "error"});
        return std::nullopt;
    }
    const engine::JsonMap<std::string> variables(assignment->Variables.begin(), assignment->Variables.end());
    auto data = engine::ReadJson<AgeGateData>(engine::WriteJson(variables));
    data.ParseRanges();
    data.VaroVariant = assignment->Variant;
    return data;
} catch (const engine::FormatError& error) {
    Logger::Error("[AgeGateData] Error while parsing: {0}", error.what());
    return std::nullopt;
}

AgeGateState AgeGateService::Decide() const {
    using enum Tessaro::AgeGateState;
    // This has to stay first, as it also ensures that _data holds a value for the lines below.
    if (!IsAgeGateShownRequired()) return Approved;
    Logger::Info("AgeGateData: {0}", _data->ToString());
    // The lock-out goes before the stored answer, so a running cooldown holds even if that answer
    // would now suffice.
    if (CooldownSecondsLeft() > 0) return NotApprovedAndWaiting;
    const std::int64_t age = _prefs->GetLong(Key(AgeKeys::AgeGateSelectedAgePrefsKey), NothingStored);
    // Both parts are needed. If the age is stored but the acceptance isn't, the player counts as
    // not having answered and is asked again.
    const bool hasAnswered = age != NothingStored && _prefs->GetInt(Key(AgeKeys::AgeGateTosPpPrefsKey)) != 0;
    // The age is compared with the present minimum: a stored 15 passes at 13, but leads to
    // NotApproved once the setting is raised to 16.
    if (hasAnswered && age >= _data->MinAge) return Approved;
    if (_data->OffersWayIn()) return hasAnswered ? NotApproved : ApproveRequired;
    Logger::Error("The age gate offers no choice that leads in, so nobody is asked: {0}", _data->ToString());
    return Approved;
}

// --- the answer

void AgeGateService::SetAttributes(const RegionalAgeRange& range) {
    const auto unless = [](int bound, int open) { return bound == open ? std::nullopt : std::optional(bound); };
    // The upper bound stands for the player's age, just as in SetState. "13-17" stores 17, and
    // "18+" stores NoMax, which meets any minimum.
    _prefs->SetLong(Key(AgeKeys::AgeGateSelectedAgePrefsKey), range.Max);
    // The bounds change places, since the highest age gives the earliest birth date: "13-17" puts
    // _minDob 17 years back and _maxDob 13 years back.
    _minDob = StoreBirthDate(AgeKeys::AttributesMinDobPrefsKey, unless(range.Max, RegionalAgeRange::NoMax));
    _maxDob = StoreBirthDate(AgeKeys::AttributesMaxDobPrefsKey, unless(range.Min, RegionalAgeRange::NoMin));
    _prefs->SetLong(Key(AgeKeys::AttributesLastCollectedTimestampPrefsKey), UnixSecondsNow());
    Logger::Info("[AgeGateService] Set; range: {0}, minDBO:{1} maxDBO:{2}", range.RangeText, _minDob, _maxDob);
}

// Without an age there is no date, and the stored date of an earlier answer is deleted.
std::string AgeGateService::StoreBirthDate(const char* keyPattern, std::optional<int> age) {
    if (!age) {
        _prefs->DeleteKey(Key(keyPattern));
        return {};
    }
    const engine::DateTime now = engine::clock.UtcNow();
    // The clamp keeps the resulting year at 1 or later, however large the age is, and treats a
    // negative age as 0.
    const std::string date = now.AddYears(-std::clamp(*age, 0, now.Year() - 1)).ToText("yyyy-MM-dd");
    _prefs->SetString(Key(keyPattern), date);
    return date;
}

void AgeGateService::SetState(const RegionalAgeRange& range) {
    // Throws if no settings were read, so a check that found some must come before.
    _isAllowedToPlay = range.Max >= _data.value().MinAge;
    if (!_isAllowedToPlay) return SetCooldownEndsAtTimestamp();
    _state = AgeGateState::Approved;
    // Raised after _state is set, so that handlers already see Approved.
    OnAgeGateApproved.Raise();
}

void AgeGateService::OnAgeGateTossPpAccepted() { _prefs->SetInt(Key(AgeKeys::AgeGateTosPpPrefsKey), 1); }

// --- the lock-out

void AgeGateService::SetCooldownEndsAtTimestamp() {
    // A huge cooldown stops at the largest number instead of wrapping round to an end in the past.
    const std::int64_t end = engine::SaturatingAdd(UnixSecondsNow(), _data.value().Cooldown);
    Logger::Info("[AgeGateService] Set Cooldown Ends At: {0}", end);
    _prefs->SetLong(Key(AgeKeys::AgeGateCooldownPrefsKey), end);
    _state = AgeGateState::NotApprovedAndWaiting;
    StartCountdown();
}

std::int64_t AgeGateService::CooldownSecondsLeft() const {
    const std::int64_t end = _prefs->GetLong(Key(AgeKeys::AgeGateCooldownPrefsKey), NothingStored);
    const std::int64_t longest = _data ? std::max<std::int64_t>(_data->Cooldown, 0) : 0;    // the clock may be set back
    // With an end of 1600 and a cooldown of 600, 300 seconds are left at 1300. If the clock is put
    // back to 200, the 1400 are cut to 600. Without a stored end the difference is negative and
    // becomes 0.
    return std::clamp<std::int64_t>(engine::SaturatingSubtract(end, UnixSecondsNow()), 0, longest);
}

void AgeGateService::StartCountdown() {
    // One second of lag is tolerated. If the timer says 250 while the stored end leaves 150, the
    // countdown starts again from 150.
    const auto onTick = [this](std::int64_t secondsLeft) {
        // The timer stands still while the device sleeps; the stored end doesn't.
        if (CooldownSecondsLeft() + 1 < secondsLeft) return StartCountdown();
        OnCooldownTick.Raise(secondsLeft);
    };
    const auto onFinished = [this] {
        Logger::Info("[AgeGateService] ClearCooldown");
        // Only the stored end is cleared and the listeners told; _state stays as it is.
        _prefs->SetLong(Key(AgeKeys::AgeGateCooldownPrefsKey), NothingStored);
        OnCooldownTick.Raise(CooldownOver);
    };
    if (const auto timers = _timerManager.lock())
        timers->StartTimer(std::make_shared<TimeData>(CooldownTimerKey, CooldownSecondsLeft(), onTick, onFinished));
}

// Kill doesn't call the countdown's onFinished, which would lift the lock-out.
void AgeGateService::StopTimer() {
    if (const auto timers = _timerManager.lock()) timers->Kill(CooldownTimerKey);
}

}    // namespace Tessaro
