#include "social/tournament/TournamentInfoController.h"

#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/models/TournamentInfoModel.h"

namespace Tessaro {

TournamentInfoController::TournamentInfoController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context), _tournamentInfoModel(locator.Require<TournamentInfoModel>()) {}

engine::Task<> TournamentInfoController::LoadView() {
    return LoadInto(_infoView, ViewName::TournamentInfoView, ViewLayer::Top, this);
}

// At every showing: the language or the tournament may be another one by now.
void TournamentInfoController::OnViewShown() {
    BaseController::OnViewShown();
    const std::int64_t wins = _tournamentInfoModel->RequiredWinCount, lives = _tournamentInfoModel->InitialLifeCount;
    for (int rule = 1; rule <= Constants::Tournament::MaxInfoRules; ++rule)
        _infoView->SetInfoText(rule,
                               Util::Localized("tournament_rule_" + std::to_string(rule), wins, lives - 1, lives));
}

}    // namespace Tessaro
