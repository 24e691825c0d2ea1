#pragma once
#include "engine/motion/tween.h"
#include "shell/screens/BaseController.h"
#include "social/SocialScreens.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/TournamentTracker.h"

namespace Tessaro {

class TournamentLobbyModel;
struct ITimingManager;
struct KovelaErrorModel;

// After a lost game: a heart falls off. Then the run goes on, more hearts are offered, or it is over.
class TournamentLoseController : public BaseController, public ITournamentLoseController {
public:
    TournamentLoseController(IServiceLocator& locator, IContext* context);

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { _runLostNotice.Cancel(); }

private:
    void OnAnimationCompleted();
    void EndRun();

    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<TournamentOffersModel> _tournamentOffersModel;
    const std::shared_ptr<TournamentLobbyModel> _tournamentLobbyModel;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<KovelaErrorModel> _errorModel;
    const TournamentTracker _tracker;
    engine::Ref<ITournamentLoseView> _loseView;
    engine::DelayedCall _runLostNotice;
};

}    // namespace Tessaro
