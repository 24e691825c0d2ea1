#pragma once
#include <memory>

#include "lobby/home/HomeShortages.h"

namespace Tessaro {

class Announcements;
enum class FortuneWheelError;
struct IInterstitialAdService;
struct IOptimizationService;
class IPrefs;
struct IRequestService;
struct LoyaltyUserModel;
struct PreviousTop100Model;
class QueueableEvent;
class ServerConfigModel;
class ThemeModel;
struct TosPpModel;

// Requests the popups that open by themselves over the home screen. Their own conditions and priorities decide whether
// and in which order the player sees them.
class HomePopups {
public:
    explicit HomePopups(HomeScreen& screen);    // asks for the announcements

    void Start();    // once the view is loaded
    void FetchDailyBonus() const;
    void ShowLoyalty() const;
    void OfferFortuneWheel() const;
    void OfferFullPot() const;
    bool ReadPrivacyExperiment() const;    // false when the player is in none
    void ShowInterstitial() const;

private:
    void WelcomeToLoyalty() const;
    void FetchLastWeeksWinners();
    void ShowPrivacyUpdate() const;
    void ApplyTheme() const;
    void OnAnnouncements() const;
    void OnAnnouncementsFetched() const;
    void OnDailyBonus();
    void OnLastWeeksWinners();
    void OnFortuneWheelError(FortuneWheelError error) const;

    HomeScreen& _screen;
    const HomeShortages _shortages;
    const std::shared_ptr<Announcements> _announcements;
    const std::shared_ptr<LoyaltyUserModel> _loyalty;
    const std::shared_ptr<PreviousTop100Model> _lastWeek;
    const std::shared_ptr<ServerConfigModel> _serverConfig;
    const std::shared_ptr<TosPpModel> _terms;
    const std::shared_ptr<ThemeModel> _theme;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<IOptimizationService> _experiments;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<IInterstitialAdService> _interstitials;
    std::shared_ptr<QueueableEvent> _dailyBonusEvent;    // null once the bonus was offered
    bool _awaitsWinners = false;
};

}    // namespace Tessaro
