#pragma once
#include "analytics/game/ILocalTrackingService.h"
#include "engine/motion/tween.h"
#include "lobby/home/HomeBadges.h"
#include "lobby/home/HomeCampaign.h"
#include "lobby/home/HomeCards.h"
#include "lobby/home/HomePopups.h"
#include "lobby/home/HomeRewardedAd.h"
#include "lobby/home/HomeScreen.h"
#include "lobby/home/HomeTables.h"
#include "lobby/home/HomeTournament.h"
#include "lobby/home/IMainController.h"
#include "shell/screens/BaseController.h"

namespace Tessaro {

struct FeedbackModel;
struct IApplicationEventHandler;
struct InviteVaroModel;
struct ISumoLogicService;
struct ITimingManager;

// The home screen's controller. It starts its parts, one for each topic, in their order. Itself it handles only buttons
// that open another screen.
class MainController : public BaseController,
                       public IMainController,
                       public IMainListener,
                       public ITrackable,
                       public IBackButtonClickable,
                       public IAdRewardListener {
public:
    MainController(IServiceLocator& locator, IContext* context);

    using BaseController::Show;
    engine::Task<> Show() override { return Show(nullptr); }
    void Focus() override;
    void UnFocus() override { _refreshRoomsInterval.Cancel(); }
    std::string TrackingName() const override { return "lobby"; }
    void OnAndroidBack() override;
    std::int64_t GetRewardValue() const override { return _rewardedAd.LastReward(); }

    void OnPlayNowButtonPressed() override { _tables.PlayNow(); }
    void OnFaqButtonPressed() override;
    void OnSettingsButtonPressed() override;
    void OnFriendsButtonPressed() override;
    void OnLeaderboardButtonPressed() override;
    void OnRegularRoomsSelected() override { _tables.EnterRoom(); }
    void OnCreateTableSelected() override { _tables.CreateTable(); }
    void OnTournamentRoomsSelected() override { _tournament.Enter(); }
    void OnCrossPromoPallaroRoomsSelected() override { _cards.OpenSisterGame(); }
    void OnCampaignButtonPressed() override { _campaign.Open(); }
    void OnLoyaltyButtonPressed() override;
    void OnRewardedButtonPressed() override;
    void OnInviteFriendButtonPressed() override;
    void OnAdCooldownCompleted() override { _rewardedAd.AskForNext(); }
    void OnIdle() override;
    void OnTestInterstitialSelected() override { _popups.ShowInterstitial(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

private:
    void OnAssignmentsReady();

    const std::shared_ptr<FeedbackModel> _feedback;
    const std::shared_ptr<InviteVaroModel> _invitation;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<IApplicationEventHandler> _application;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IOptimizationService> _experiments;
    const std::shared_ptr<IPromotionPopupManager> _promotions;    // may be null
    const std::shared_ptr<ISumoLogicService> _loginFunnel;        // may be null

    HomeScreen _screen;
    HomeRewardedAd _rewardedAd;
    HomePopups _popups;
    HomeTournament _tournament;
    HomeCards _cards;
    HomeTables _tables;
    HomeBadges _badges;
    HomeCampaign _campaign;

    bool _hasEnded = false;
    engine::DelayedCall _refreshRoomsInterval;
    engine::Subscription _onAssignmentsReady;
};

}    // namespace Tessaro
