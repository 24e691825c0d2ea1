#pragma once
#include "analytics/game/ILocalTrackingService.h"
#include "engine/motion/tween.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/HeldMessage.h"
#include "store/Shortage.h"
#include "store/models/PostPurchaseData.h"
#include "table/screen/BaseGameController.h"
#include "table/screen/TableGameTracker.h"

namespace Tessaro {

struct IBasicPopupManager;
struct ITimingManager;
class ServerConfigModel;

// The screen of every table but a tournament's. It says what happens there, and leads back to the lobby.
class BasicGameController : public BaseGameController,
                            public IBasicGameListener,
                            public IBasicGameController,
                            public ITrackable {
public:
    BasicGameController(IServiceLocator& locator, IContext* context);

    void OnChatPressed() override;
    void OnChipPurchaseAnimationCompleted(std::int64_t amount) override;
    void OnLeaveTablePressed() override;
    void SetBottomControllerForChipPurchase(engine::Vec3 bottomPosition,
                                            std::function<void(std::int64_t)> animationEndCallback) override;
    void SetBottomControllerPosition(engine::Vec3 bottomPosition) override;
    std::string TrackingName() const override { return "table"; }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    void OnViewShown() override;
    void OnGameEnd() override;
    void OnGamePlaying() override;
    void OnReturnToRoom() override;

private:
    engine::Ref<IInGameMenuView> Menu() const override { return _basicGameView; }
    void PrepareAndFillUiStuff();
    void SetGameData();
    void RegisterResponsesAndSubscribeActions();
    void OnPostPurchase(PostPurchaseData::PurchaseCurrency currency, std::int64_t amount);
    void OnChipChanged(std::int64_t amount, EventType eventType);
    void SpectatorSitTable(int errorCode);

    std::function<void()> ClosePopups();
    bool MayCostBet() const;    // to leave now
    void ShowDoYouWannaLeavePopup();
    void ShowLeftNoTilePopUp();

    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<ServerConfigModel> _serverConfigModel;
    const std::unique_ptr<IInGamePopupManager> _inGamePopupManager;
    engine::Ref<IBasicGameBaseUIView> _baseView;
    engine::Ref<IBasicGameUiView> _basicGameView;
    engine::Vec2 _playerBasicViewPosition;    // of the bottom seat, where bought chips fly to
    std::function<void(std::int64_t)> OnAnimationEndCallback;

    TableGameTracker _tracker;
    HeldMessage _leaveQuestion;
    NotEnoughChipsNotice _notEnoughChips;
    engine::DelayedCall _tiePopUpTimingDisposable, _spectatorJoinTimingDisposable, _noChipWaitTimerDisposable;
};

}    // namespace Tessaro
