#include "lobby/home/HomePopups.h"

#include "ads/game/AdScreens.h"
#include "ads/game/IInterstitialAdService.h"
#include "core_runtime/util/StringUtil.h"
#include "lobby/LobbyScreens.h"
#include "lobby/home/HomeScreen.h"
#include "lobby/models/Announcements.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/screens/Messages.h"
#include "shell/screens/ThemeModel.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/SocialScreens.h"
#include "social/models/KovelaErrorModel.h"
#include "social/models/LeaderboardPrefData.h"
#include "social/models/LoyaltyModels.h"
#include "social/models/Top100Model.h"
#include "store/StoreScreens.h"
#include "store/billing/IBillingService.h"
#include "store/models/DailyBonusData.h"
#include "table/model/ServerConfigModel.h"
#include "web_api/AccountScreens.h"
#include "web_api/events/bonus/DailyBonusEvent.h"
#include "web_api/events/social/AnnouncementEvent.h"
#include "web_api/models/TosPpModel.h"

namespace Tessaro {

HomePopups::HomePopups(HomeScreen& screen)
    : _screen(screen)
    , _shortages(screen)
    , _announcements(screen.Locator->Require<Announcements>())
    , _loyalty(screen.Locator->Require<LoyaltyUserModel>())
    , _lastWeek(screen.Locator->Require<PreviousTop100Model>())
    , _serverConfig(screen.Locator->Require<ServerConfigModel>())
    , _terms(screen.Locator->Require<TosPpModel>())
    , _theme(screen.Locator->Require<ThemeModel>())
    , _prefs(screen.Locator->Require<IPrefs>())
    , _experiments(screen.Locator->Require<IOptimizationService>())
    , _requestService(screen.Locator->Require<IRequestService>())
    , _interstitials(screen.Locator->Require<IInterstitialAdService>())
    , _dailyBonusEvent(std::make_shared<DailyBonusEvent>(*screen.Locator)) {
    IServiceLocator& locator = *screen.Locator;
    screen.Listen(_loyalty->OnUpdated, [this] { ShowLoyalty(); });
    screen.Listen(_announcements->OnAnnouncementListUpdated, [this] { OnAnnouncements(); });
    screen.Listen(_lastWeek->OnTop100Updated, [this] { OnLastWeeksWinners(); });
    screen.Listen(_serverConfig->OnConfigChanged, [this] { OfferFullPot(); });
    screen.Listen(locator.Require<DailyBonusData>()->OnDailyBonusFilled, [this] { OnDailyBonus(); });
    screen.Listen(locator.Require<KovelaErrorModel>()->OnFortuneWheelError,
                  [this](FortuneWheelError error) { OnFortuneWheelError(error); });

    const auto announcementEvent = std::make_shared<AnnouncementEvent>(locator);
    screen.Listen(announcementEvent->OnSucceeded, [this] { OnAnnouncementsFetched(); });
    announcementEvent->Execute();
}

void HomePopups::Start() {
    WelcomeToLoyalty();
    FetchLastWeeksWinners();
    ShowPrivacyUpdate();
    FetchDailyBonus();
    _screen.Context->Open<IOfferWallPromoPopUpController>();
    if (_screen.User->LastGameStatus == LastGameStatus::Won)
        _screen.Context->Open<INotificationConsentPopupController>();
    ApplyTheme();
    ShowInterstitial();
}

// The greeting tells newcomers to buy chips.
void HomePopups::WelcomeToLoyalty() const {
    if (!_screen.Locator->Require<IBillingService>()->IsSupported()) return;
    if (_prefs->GetData(Constants::Loyalty::LoyaltyWelcomeKey, false)) return;
    _screen.Context->Open<ILoyaltyWelcomeController>();
    _prefs->SetData(Constants::Loyalty::LoyaltyWelcomeKey, true);
}

void HomePopups::ShowLoyalty() const {
    if (_screen.View) _screen.View->SetLoyaltyType(_loyalty->LoyaltyType);
    if (_loyalty->TypeChangeInfo) _screen.Context->Open<ILoyaltyLevelUpController>();
    if (_loyalty->LastMonthPrizeInfo) _screen.Context->Open<ILoyaltyEndMonthController>();
}

void HomePopups::FetchLastWeeksWinners() {
    const std::string key = LeaderboardPrefData::KeyOf(_screen.User->UserId);
    _awaitsWinners = _prefs->GetData<LeaderboardPrefData>(key).ShouldShowLeaderboard();
    if (_awaitsWinners) _requestService->SendPreviousWeekLeaderboard({"TRN", "CHIP", "SAFE"});
}

void HomePopups::OnLastWeeksWinners() {
    if (!std::exchange(_awaitsWinners, false)) return;    // Top100Controller requested them
    const std::string key = LeaderboardPrefData::KeyOf(_screen.User->UserId);
    // The week that is over by this device's clock may not be over for the server.
    if (_prefs->GetData<LeaderboardPrefData>(key).PrevWeekLastSeen == _lastWeek->ExpireTime) return;
    if (!_lastWeek->IsEmpty()) return _screen.Context->Open<ITop100LeaderboardWinnersController>();
    _prefs->SetData(key, LeaderboardPrefData{_lastWeek->ExpireTime});
}

bool HomePopups::ReadPrivacyExperiment() const {
    const auto assignment = _experiments->GetAssignment(Constants::Optimization::CorvanePrivacyPolicyUpdate);
    if (assignment) _terms->SetExperiment(*assignment);
    return assignment != nullptr;
}

void HomePopups::ShowPrivacyUpdate() const {
    // The key's "{0}" is never replaced by a player's id: it holds for all players of the device.
    if (_prefs->GetLong(Constants::UserSpecificPrefKey::CorvanePrivacyPolicyShownUnixTime) != 0) return;
    if (!ReadPrivacyExperiment() || !_terms->IsCorvanePpExperimentActive) return;
    _terms->WillCorvanePpShow = true;
    _screen.Context->Open<ILegalController>();
}

void HomePopups::FetchDailyBonus() const {
    if (_dailyBonusEvent) _dailyBonusEvent->Execute();
}

void HomePopups::OnDailyBonus() {
    _screen.Context->Open<IDailyBonusController>();
    _dailyBonusEvent = nullptr;
}

void HomePopups::ApplyTheme() const {
    const auto theme =
        _experiments->GetVariableValueForExperiment(Constants::Optimization::ThemeExperiment, "themeType");
    if (theme) _theme->SetActiveTheme(ThemeTypeHelper::ToThemeType(*theme));
}

void HomePopups::ShowInterstitial() const {
    _interstitials->TryDisplayInterstitial(InterstitialPlacement::PlacementType::Lobby);
}

void HomePopups::OnAnnouncements() const {
    const Announcements::List announcements = _announcements->AnnouncementList();    // a copy: popups may remove theirs
    for (const auto& announcement : announcements) {
        Logger::Info("Announcement AnnouncementListUpdated is {0}", announcement->Type);
        if (!std::dynamic_pointer_cast<WelcomeAnnouncementModel>(announcement)) continue;
        Logger::Info("Announcement AnnouncementListUpdated open WelcomeToNewVersionController");
        _screen.Context->Open<IWelcomeToNewVersionController>();
    }
}

void HomePopups::OnAnnouncementsFetched() const {
    if (_announcements->GetAnnouncement(Constants::Announcement::RepublicDay))
        _screen.Context->Open<IRepublicDayAnnouncementController>();
}

void HomePopups::OfferFortuneWheel() const {
    const auto isActive =
        _experiments->GetVariableValueForExperiment(Constants::Optimization::FortuneWheelExperiment, "IsActive");
    if (_screen.View && Vantor::Core::Util::StringUtil::ParseBool(isActive, false))
        _screen.Context->Open<IFortuneWheelButtonController>();
}

void HomePopups::OnFortuneWheelError(FortuneWheelError error) const {
    if (error == FortuneWheelError::NotEnoughDiamonds)
        return _shortages.ShowNotEnough(PaymentType::Diamond, "super_wheel");
    _screen.ShowPopup(Messages::Notice(Util::Localized("fortune_wheel_not_available"))
                          .SetTitle(Util::Localized("fortune_wheel_not_available_title")));
}

void HomePopups::OfferFullPot() const {
    if (!_serverConfig->SafeData || !_serverConfig->SafeData->IsAvailableForShow()) return;
    Logger::Info("CheckAndOpenFullPotPopup opened");
    _screen.Context->Open<IFullPotPopupController>();
}

}    // namespace Tessaro
