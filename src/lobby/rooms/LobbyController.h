#pragma once
#include "analytics/game/ILocalTrackingService.h"
#include "lobby/LobbyScreens.h"
#include "lobby/rooms/BaseLobbyController.h"
#include "lobby/rooms/ILobbyView.h"
#include "shell/events/ITimingManager.h"
#include "store/Shortage.h"
#include "web_api/events/social/JoinRoomEvent.h"

namespace Tessaro {

class ActiveGameModel;
class IRemoteLayer;
class StoreData;
struct IAudioController;
struct IBasicPopupManager;
struct IFriendsManager;
struct IOptimizationService;
struct IProfileService;
struct IPromotionPopupManager;
struct LoyaltyUserModel;
struct TosPpModel;

// One classic room with its tables. HomeTables handles the answer to the request for a seat.
class LobbyController : public BaseLobbyController,
                        public ILobbyController,
                        public ILobbyListener,
                        public ITrackable,
                        public IBackButtonClickable {
public:
    static constexpr double UpdateTableDuration = 2;    // seconds between two requests for the tables
    static constexpr double LeaveDuration = 10;         // at most, as the loading overlay awaits an answer

    LobbyController(IServiceLocator& locator, IContext* context);

    std::string TrackingName() const override { return "room"; }
    void Focus() override;
    void Hide() override;
    void OnAndroidBack() override { OnBackButtonPressed(); }

    void OnProfileRequested(const std::string& userId) override;
    void OnSitRequested(int seatIndex, const TableModel& table) override;
    void OnPlayNowButtonPressed() override;
    void OnCreateTableButtonPressed() override;
    void OnFilterTableButtonPressed() override;
    void OnBackButtonPressed() override;
    void OnScrollIndexChanged(int latestIndex, int newIndex, const Cards& views, const Tables& tables) override;
    void OnRoomIndexChanged(int roomIndex) override;
    void OnFriendButtonPressed() override { BaseLobbyController::OnFriendButtonPressed(); }
    void OnFeedbackButtonPressed() override { BaseLobbyController::OnFeedbackButtonPressed(); }
    void OnSettingsButtonPressed() override { BaseLobbyController::OnSettingsButtonPressed(); }
    void OnLeaderboardButtonPressed() override { BaseLobbyController::OnLeaderboardButtonPressed(); }
    void OnLoyaltyButtonPressed() override { BaseLobbyController::OnLoyaltyButtonPressed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

private:
    void RequestTables();
    void ApplyFilter();
    void UpdateTables(bool isEligible);
    void UpdateFriendBadge();
    void UpdateTosPpBadge();
    void UpdateLoyaltyBadge();
    void ShowRooms();
    void SitWithinFilter();
    void GoHome();
    void ShowNotEnoughChipsView(const std::string& reason);
    void ShowKickPopup();
    std::string DisplayName() const;
    int ChosenRoomId() const { return (_currentRoom->PendingRoom ? *_currentRoom->PendingRoom : *_currentRoom).Id; }

    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<CurrentRoomModel> _currentRoom;
    const std::shared_ptr<ITableFilter> _tableFilter;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<IFriendsManager> _friendsManager;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<IAudioController> _audioController;
    const std::shared_ptr<IProfileService> _profileService;
    const std::shared_ptr<TosPpModel> _tosPpModel;
    const std::shared_ptr<LoyaltyUserModel> _loyaltyUserModel;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    const std::shared_ptr<IPromotionPopupManager> _promotionPopupManager;    // may be null
    const std::shared_ptr<RoomModelList> _roomList;
    const std::shared_ptr<StoreData> _storeData;
    const std::shared_ptr<TableFilterOptions> _filterOptions;
    const std::shared_ptr<IRequestService> _requestService;
    JoinRoomEvent _joinRoomEvent;
    NotEnoughChipsNotice _notEnoughChips;
    const float _minPercent;

    engine::Ref<ILobbyView> _lobbyView;
    bool _isEligible = true;    // the filter's bets aren't too low for the player's chips
    engine::DelayedCall _tableListInterval, _leaveTimeout;
    engine::Subscription _onLeaveAnswered;
};

}    // namespace Tessaro
