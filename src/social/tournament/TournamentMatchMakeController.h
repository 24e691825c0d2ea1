#pragma once
#include "shell/screens/BaseController.h"
#include "social/SocialScreens.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/TournamentTracker.h"

namespace Tessaro {

class ActiveGameModel;
struct IFacebookService;
struct IRequestService;
struct ITournamentTimeManager;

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
    void OnViewUnloadStarted() override { _onNextTournament.Cancel(); }
    void OnViewShown() override;

private:
    void ShowSearch();
    TournamentMatchMakePlayer OwnCard() const;
    void OnOpponentsFound(const TournamentMatchMakeModel::Players& opponents);

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<TournamentMatchMakeModel> _matchMakeModel;
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    const std::shared_ptr<ITournamentTimeManager> _tournamentTimeManager;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<IRequestService> _requestService;
    const TournamentTracker _tracker;
    engine::Ref<ITournamentMatchMakeView> _matchMakeView;
    engine::Subscription _onNextTournament;    // while it searches
};

}    // namespace Tessaro
