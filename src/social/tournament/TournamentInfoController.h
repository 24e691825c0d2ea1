#pragma once
#include "shell/screens/BaseController.h"
#include "social/SocialScreens.h"
#include "social/tournament/ITournamentViews.h"

namespace Tessaro {

struct TournamentInfoModel;

// The rules popup.
class TournamentInfoController : public BaseController,
                                 public ITournamentInfoController,
                                 public ITournamentInfoListener,
                                 public IBackButtonClickable {
public:
    TournamentInfoController(IServiceLocator& locator, IContext* context);

    void OnBackButtonPressed() override { Context->Close<ITournamentInfoController>(); }
    void OnAndroidBack() override { OnBackButtonPressed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewShown() override;

private:
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    engine::Ref<ITournamentInfoView> _infoView;
};

}    // namespace Tessaro
