#pragma once
#include "engine/motion/tween.h"
#include "shell/screens/BaseController.h"
#include "social/tournament/TournamentTracker.h"
#include "table/tournament/ITournamentGame.h"

namespace Tessaro {

class ActiveGameModel;
struct IAudioController;
struct IFacebookService;
struct ITimingManager;
struct ITransitionManager;

// Who won a tournament's game. It stays until the player leaves.
class TournamentEndGameController : public BaseController,
                                    public ITournamentEndGameListener,
                                    public IBackButtonClickable {
public:
    TournamentEndGameController(IServiceLocator& locator, IContext* context);

    void OnLeavenButtonPressed() override;
    void OnAndroidBack() override { OnLeavenButtonPressed(); }
    bool ComesUnasked() const override { return true; }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;

private:
    bool IsPlayerWinner() const;
    TournamentWinnerPlayer Winner() const;

    engine::Ref<ITournamentEndGameView> _tournamentEndGameView;
    const engine::Ref<ITransitionManager> _transitionManager;    // which owns the context, and so this
    const std::shared_ptr<IAudioController> _audioController;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ITimingManager> _timingManager;
    const TournamentTracker _tracker;
    TournamentTracker::Event _runEvent, _gameEvent;
    engine::DelayedCall _tracking;
};

}    // namespace Tessaro
