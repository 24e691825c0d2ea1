#pragma once
#include "engine/motion/tween.h"
#include "shell/screens/BaseController.h"
#include "social/SocialScreens.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/TournamentTracker.h"

namespace Tessaro {

class ActiveGameModel;
class IRemoteLayer;
struct IFacebookService;
struct IRequestService;
struct ITimingManager;
struct ITournamentTimeManager;
struct KovelaErrorModel;

// The search for opponents. Each showing asks for a game, and only the server's answer ends it.
class TournamentMatchMakeController : public BaseController,
                                      public ITournamentMatchMakeController,
                                      public ITournamentMatchMakeListener,
                                      public IBackButtonClickable {
public:
    TournamentMatchMakeController(IServiceLocator& locator, IContext* context);

    void OnCancelButtonPressed() override;
    void OnAndroidBack() override { OnCancelButtonPressed(); }
    void Hide() override;
    bool IsPreconditionsSatisfied() const override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { EndSearch(); }
    void OnViewShown() override;

private:
    void ShowSearch();
    void EndSearch();
    TournamentMatchMakePlayer OwnCard() const;
    void OnOpponentsFound(const TournamentMatchMakeModel::Players& opponents);
    void OnNoTable();

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<TournamentMatchMakeModel> _matchMakeModel;
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    const std::shared_ptr<ITournamentTimeManager> _tournamentTimeManager;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<KovelaErrorModel> _errorModel;
    const TournamentTracker _tracker;
    engine::Ref<ITournamentMatchMakeView> _matchMakeView;
    engine::Subscription _onNextTournament;    // while it searches
    engine::DelayedCall _noTable;              // while the opponents' table is awaited
};

}    // namespace Tessaro
