#pragma once
#include "analytics/game/ILocalTrackingService.h"
#include "engine/motion/tween.h"
#include "social/tournament/TournamentTracker.h"
#include "table/screen/BaseGameController.h"
#include "table/tournament/ITournamentGame.h"

namespace Tessaro {

class PostPurchaseData;
class TournamentLobbyModel;
struct IBasicPopupManager;
struct ITimingManager;

// The screen of a tournament's table: one game, then back to the menu.
class TournamentGameController : public BaseGameController, public ITrackable {
public:
    TournamentGameController(IServiceLocator& locator, IContext* context);

    void OnLeaveTablePressed() override;
    std::string TrackingName() const override { return "tournament_table"; }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;
    void OnGamePlaying() override;
    void OnGameEnd() override;
    void OnReturnToRoom() override;

private:
    engine::Ref<IInGameMenuView> Menu() const override { return _tournamentGameView; }
    bool IsGold() const;
    void Leave();
    void TrackKick() const;

    engine::Ref<ITournamentGameBaseUIView> _tournamentBaseView;
    engine::Ref<ITournamentGameUiView> _tournamentGameView;
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    const std::shared_ptr<TournamentLobbyModel> _tournamentLobbyModel;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const TournamentTracker _tracker;
    bool _isLeaveMyself = false;
    bool _isOver = false;    // the game has its result: leaving costs nothing any more
    engine::DelayedCall _returnToLobbyInterval;
};

}    // namespace Tessaro
