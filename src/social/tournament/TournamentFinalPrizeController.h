#pragma once
#include "shell/screens/BaseController.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/TournamentTracker.h"

namespace Tessaro {

struct IRequestService;

// The last step is won: the prize is shown, and claimed.
class TournamentFinalPrizeController : public BaseController, public ITournamentFinalPrizeListener {
public:
    TournamentFinalPrizeController(IServiceLocator& locator, IContext* context);

    void OnClaimButtonPressed() override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;

private:
    bool IsGold() const;
    std::int64_t Prize() const;

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IRequestService> _requestService;
    const TournamentTracker _tracker;
    engine::Ref<ITournamentFinalPrizeView> _prizeView;
};

}    // namespace Tessaro
