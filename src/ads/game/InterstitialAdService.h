#pragma once
#include <map>
#include <memory>

#include "ads/game/IInterstitialAdService.h"
#include "ads/game/IPeloraService.h"

namespace Tessaro {

class IPrefs;
class UserModel;

// Lets an interstitial come up by the backend's rules, the games of this session and a limit for each 24 hours.
class InterstitialAdService : public IInterstitialAdService, public IClearable {
public:
    explicit InterstitialAdService(IServiceLocator& locator);

    bool TryDisplayInterstitial(InterstitialPlacement::PlacementType type) override;
    void SetInterstitialInfo(const std::vector<InterstitialPlacement>& placements) override;
    void SetPlayerSeenStartCommand() override { _hasSeenStartCommand = true; }
    void Clear() override { _hasSeenStartCommand = false; }    // else the next player could get an ad on arriving

private:
    const InterstitialPlacement* TryGetInterstitialPlacement(InterstitialPlacement::PlacementType type) const;
    bool TryPassInterstitialRules(const InterstitialPlacement& placement) const;
    bool TryPassInterstitialConfigFilters(const InterstitialPlacement& placement) const;
    int RemainingToday(const InterstitialPlacement& placement) const;    // kept in the preferences
    bool IsUsedUpToday(const InterstitialPlacement& placement);          // resets the count after 24 hours
    void SaveInterstitialDailyShownCounter(const InterstitialPlacement& placement, int remaining);
    void SaveInterstitialDailyTimeStamp(const InterstitialPlacement& placement);

    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<IPeloraService> _peloraService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<SessionModel> _sessionModel;
    std::map<InterstitialPlacement::PlacementType, InterstitialPlacement> _placements;
    bool _hasSeenStartCommand = false;
};

}    // namespace Tessaro
