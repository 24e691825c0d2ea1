/*
 * Decides whether a full-screen ad may come up now, and keeps a count of the views left for each
 * placement type in the preferences. SetInterstitialInfo fills the placement map and drops what is
 * used up. TryDisplayInterstitial then spends the start flag, checks the rules and the frequency,
 * asks the ads service to show, and counts the view down. The map lives in memory, while the count
 * and its time stamp are stored, so the limit outlasts a restart. No ad comes up unless
 * SetPlayerSeenStartCommand was called since the last attempt.
 */
#include "ads/game/InterstitialAdService.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "engine/base/clock.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/IsRecent.h"

namespace Tessaro {

namespace {

constexpr const char *TimeStampPostfix = "DAILY_TIME_STAMP", *DisplayLimitPostfix = "DAILY_DISPLAY_LIMIT";
constexpr double LimitWindowHours = 24;
constexpr int GamesWithoutAds = 2;    // the first of a session

// The key is the type's name, an underscore and the postfix, such as Lobby_DAILY_TIME_STAMP.
// Changing any part of it loses the counts already stored on devices.
std::string PlacementKey(const InterstitialPlacement& placement, const char* postfix) {
    return engine::EnumName(placement.Type) + "_" + postfix;
}

}    // namespace

InterstitialAdService::InterstitialAdService(IServiceLocator& locator)
    : _prefs(locator.Require<IPrefs>())
    , _peloraService(locator.Require<IPeloraService>())
    , _userModel(locator.Require<UserModel>())
    , _sessionModel(locator.Require<SessionModel>()) {}

// try_emplace keeps the placement already held for a type, so of duplicates the first one counts.
// The sweep afterwards also has a side effect: IsUsedUpToday starts a new window where the old one
// has ended.
void InterstitialAdService::SetInterstitialInfo(const std::vector<InterstitialPlacement>& placements) {
    for (const InterstitialPlacement& placement : placements) _placements.try_emplace(placement.Type, placement);
    std::erase_if(_placements, [this](const auto& entry) { return IsUsedUpToday(entry.second); });
}

// Until a count is stored, the whole limit from the config is left.
int InterstitialAdService::RemainingToday(const InterstitialPlacement& placement) const {
    return _prefs->GetInt(PlacementKey(placement, DisplayLimitPostfix), placement.Config.DisplayLimit);
}

// The window runs from the stored stamp, not from midnight. With no stamp, or one too old, the
// full limit is stored again under a new stamp and the placement stays. Only a count of exactly 0
// is used up.
bool InterstitialAdService::IsUsedUpToday(const InterstitialPlacement& placement) {
    const std::string timeStampKey = PlacementKey(placement, TimeStampPostfix);
    const auto timeStamp = engine::DateTime::FromUnixSeconds(_prefs->GetLong(timeStampKey));
    if (_prefs->HasKey(timeStampKey) && IsRecent(timeStamp, engine::TimeSpan::FromHours(LimitWindowHours)))
        return _prefs->GetInt(PlacementKey(placement, DisplayLimitPostfix)) == 0;
    SaveInterstitialDailyShownCounter(placement, placement.Config.DisplayLimit);
    SaveInterstitialDailyTimeStamp(placement);
    return false;
}

bool InterstitialAdService::TryDisplayInterstitial(InterstitialPlacement::PlacementType type) {
    // The flag is spent before any check, so an attempt that fails further down also needs a new
    // start command before the next one.
    if (!std::exchange(_hasSeenStartCommand, false)) return false;
    const InterstitialPlacement* placement = TryGetInterstitialPlacement(type);
    if (!placement || !TryPassInterstitialRules(*placement) || !TryPassInterstitialConfigFilters(*placement))
        return false;
    if (!_peloraService->ShowInterstitial()) {
        Logger::Info("[InterstitialsAdService]::TryDisplayInterstitial - ShowInterstitial failed.");
        return false;
    }
    // Only a shown ad is counted; a refusal by the ads service returns above and costs nothing.
    int remaining = RemainingToday(*placement);
    // Decrementing the smallest int would overflow, which is undefined behaviour.
    if (remaining > std::numeric_limits<int>::min()) --remaining;
    SaveInterstitialDailyShownCounter(*placement, remaining);
    // With a limit of 3 the stored count goes 2, 1, 0, and the third view removes the placement.
    // This must stay the last step, because the placement pointer refers into the map.
    if (remaining < 1) _placements.erase(type);
    return true;
}

// The result points into the map and holds until that entry is erased. It is null for a type that
// has no placement.
const InterstitialPlacement* InterstitialAdService::TryGetInterstitialPlacement(
    InterstitialPlacement::PlacementType type) const {
    if (_placements.empty())
        Logger::Info("[InterstitialsAdService]::TryGetInterstitialPlacement - There is no interstitial placements");
    const auto found = _placements.find(type);
    if (found == _placements.end()) return nullptr;
    Logger::Info("[InterstitialsAdService]::TryGetInterstitialPlacement - placement: {0}", engine::EnumName(type));
    return &found->second;
}

bool InterstitialAdService::TryPassInterstitialRules(const InterstitialPlacement& placement) const {
    // all_of is true for an empty list, so without this check a placement with no rules would
    // pass.
    if (placement.Rules.empty()) {
        Logger::Info("[InterstitialsAdService]::TryPassInterstitialRules - there is no rules");
        return false;
    }
    const bool passRules = std::ranges::all_of(placement.Rules, [this](const InterstitialPlacement::RuleSet& rule) {
        return rule.CanPassRule(_userModel->Chips, _userModel->Level);
    });
    Logger::Info("[InterstitialsAdService]::TryPassInterstitialRules - passRules: {0}", passRules);
    return passRules;
}

bool InterstitialAdService::TryPassInterstitialConfigFilters(const InterstitialPlacement& placement) const {
    // A limit of 0 can get this far: in a fresh window IsUsedUpToday stores the 0 but keeps the
    // placement.
    if (RemainingToday(placement) == 0) {
        Logger::Info("[InterstitialsAdService]::TryPassInterstitialConfigFilters - display limit is exceed.");
        return false;
    }
    Logger::Info("[InterstitialsAdService]::TryPassInterstitialConfigFilters - sessionCount: {0}",
                 _sessionModel->GameCountInSession);
    // The first two games don't count. With a frequency of 3 the ad is due at game counts 5, 8 and
    // 11, where 3, 6 and 9 games are counted.
    const int countedGames = _sessionModel->GameCountInSession - GamesWithoutAds;
    if (countedGames < 1) return false;
    // Widened before abs, as the smallest int has no positive counterpart in 32 bits. A frequency
    // of -1 becomes 1, which passes at each counted game.
    const std::int64_t frequency = std::abs(std::int64_t{placement.Config.FrequencyByGame});
    // The test for 0 must come first, or the remainder would divide by zero.
    const bool conditionOk = frequency != 0 && countedGames % frequency == 0;
    Logger::Info("[InterstitialsAdService]::TryPassInterstitialConfigFilters - conditionOk : {0}", conditionOk);
    return conditionOk;
}

void InterstitialAdService::SaveInterstitialDailyShownCounter(const InterstitialPlacement& placement, int remaining) {
    _prefs->SetInt(PlacementKey(placement, DisplayLimitPostfix), remaining);
    Logger::Info("[InterstitialsAdService]::SaveInterstitialDailyShownCounter -> {0}", remaining);
}

// Called only when a window starts. Showing an ad saves the count alone, so views don't push the
// end of the window back.
void InterstitialAdService::SaveInterstitialDailyTimeStamp(const InterstitialPlacement& placement) {
    const std::int64_t now = engine::clock.UnixSeconds();
    _prefs->SetLong(PlacementKey(placement, TimeStampPostfix), now);
    Logger::Info("[InterstitialsAdService]::SaveInterstitialDailyTimeStamp -> {0}", now);
}

}    // namespace Tessaro
