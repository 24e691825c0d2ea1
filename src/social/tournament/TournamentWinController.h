/*
 * Ties the popup to the screen system as both the controller and the listener of its view, so that
 * the button and the Android back key end in the same close call.
 */
#pragma once
#include "shell/screens/BaseController.h"
#include "social/SocialScreens.h"
#include "social/tournament/ITournamentViews.h"

namespace Tessaro {

class UserModel;
struct TournamentInfoModel;

// After a won game: the marker climbs a step.
class TournamentWinController : public BaseController,
                                public ITournamentWinController,
                                public ITournamentWinListener,
                                public IBackButtonClickable {
public:
    TournamentWinController(IServiceLocator& locator, IContext* context);

    // The popup is closed by its controller interface, not through the view.
    void OnOkButtonPressed() override { Context->Close<ITournamentWinController>(); }
    void OnAndroidBack() override { OnOkButtonPressed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;

private:
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    const std::shared_ptr<UserModel> _userModel;
    // Loaded by LoadView, so it is first used in OnViewLoaded.
    engine::Ref<ITournamentWinView> _winView;
};

}    // namespace Tessaro
