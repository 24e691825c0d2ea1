#include "table/objects/BasicPlayerRackController.h"

#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/InfoBarModel.h"
#include "table/views/BasicPlayerRackView.h"

namespace Tessaro {

BasicPlayerRackController::BasicPlayerRackController(IServiceLocator& locator, IContext* context)
    : RemotePlayerRack(locator, context), _basicPopupManager(locator.Require<IBasicPopupManager>()) {
    SetUserIdFromPosition(ActiveGameModel->MyPosition);
}

bool BasicPlayerRackController::IsTournament() const {
    return ActiveGameModel->GameType == Tessaro::ActiveGameModel::GameMode::Tournament;
}

engine::Task<> BasicPlayerRackController::LoadView() {
    const ViewName name = IsTournament() ? ViewName::TournamentRack : ViewName::Rack;
    return TakeView(ViewGenerator->GetViewInWorld<BasicPlayerRackView>(name), [this](const auto& view) {
        RackView = view;
        view->SetRack({shared_from_this(), this});
        view->SetSortButtonsActive(false);    // until there are tiles
        OnViewCreated(view);
        const auto tournament = UserModel->ActiveTournamentState();
        view->SetTournamentType(tournament && tournament->Type() == TournamentType::Gold);
    });
}

void BasicPlayerRackController::OnViewUnloadStarted() {
    _winnersHand.Cancel();
    RemotePlayerRack::OnViewUnloadStarted();
}

void BasicPlayerRackController::OnGameEnd() {
    const auto view = RackView.As<IPlayerRackView>();
    if (!IsTournament()) {
        RemotePlayerRack::OnGameEnd();
        if (view) view->SetSortButtonsActive(false);
        return;
    }
    const std::int64_t winner = ActiveGameModel->LastWinnerUid;
    if (winner == 0 && ActiveGameModel->PileCount == 0) return;    // a draw
    if (view) view->SetGlow(UserModel->IsMe(winner));
    _winnersHand = engine::DelayedCall(0.1, [this] { RemotePlayerRack::OnGameEnd(); });
}

void BasicPlayerRackController::GoToDouble() {
    if (ActiveGameModel->AmIGoingDouble)
        return _infoBarModel->AddMessage(Util::Localized("player_already_going_double"));
    if (ActiveGameModel->AmISpectator() || !ActiveGameModel->IsGameActive) return;
    // The buttons must not own the manager, which owns them.
    const BasicPopupButton close{PopupButtonType::Close, "", WhileHere([this] { _basicPopupManager->Dispose(); })};
    const BasicPopupButton check{PopupButtonType::Check, "", WhileHere([this] {
                                     RequestService->SendGoToDouble();
                                     _basicPopupManager->Dispose();
                                 })};
    const auto question = Util::Localized(IsTournament() ? "double" : "double_for_pot");    // a tournament has no pot
    _basicPopupManager->CreateBasicPopup(Messages::Question(question, close, check).WithUniqueId("double").Build());
}

}    // namespace Tessaro
