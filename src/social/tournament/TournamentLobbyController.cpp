#include "social/tournament/TournamentLobbyController.h"

#include <algorithm>

#include "analytics/game/ITrackService.h"
#include "engine/texts/texts.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/screens/ITransitionController.h"
#include "shell/utils/Util.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/tournament/ITournamentTimeManager.h"
#include "social/tournament/TournamentFinalPrizeController.h"
#include "store/promotions/IPromotionPopupManager.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/models/TosPpModel.h"

namespace Tessaro {

TournamentLobbyController::TournamentLobbyController(IServiceLocator& locator, IContext* context)
    : BaseLobbyController(locator, context)
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _applicationEventHandler(locator.Require<IApplicationEventHandler>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _tournamentTimeManager(locator.Require<ITournamentTimeManager>())
    , _tournamentInfoModel(locator.Require<TournamentInfoModel>())
    , _tournamentLobbyModel(locator.Require<TournamentLobbyModel>())
    , _tournamentOffersModel(locator.Require<TournamentOffersModel>())
    , _tosPpModel(locator.Require<TosPpModel>())
    , _requestService(locator.Require<IRequestService>())
    , _errorModel(locator.Require<KovelaErrorModel>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _shortagePopups(locator, context)
    , _promotionPopupManager(locator.Require<IPromotionPopupManager>())
    , _tracker(locator)
    , _onCurtainLifted(locator.Require<ITransitionController>()->OnLifted.Subscribe([this] {
        if (_lobbyView) _lobbyView->GiveTimeToLook();    // he may have pressed on until now
    })) {}

std::string TournamentLobbyController::TrackingName() const {
    const auto& run = _userModel->ActiveTournamentState();
    return "tournament_" + (run ? LowerCaseName(run->Type()) : "lobby");
}

engine::Task<> TournamentLobbyController::LoadView() {
    return LoadInto(_lobbyView, ViewName::TournamentLobbyView, ViewLayer::Bottom, this);
}

void TournamentLobbyController::OnViewLoaded() {
    WhileLoaded(_applicationEventHandler->ApplicationQuit, [this] { OnBackButtonPressed(); });
    WhileLoaded(_tournamentTimeManager->OnTournamentTick,
                [this](const std::string& text) { _lobbyView->SetTimer(text); });
    WhileLoaded(_userModel->OnActiveTournamentStateSet, [this] { ShowRun(); });
    WhileLoaded(_userModel->OnTournamentRunEnded, [this] { _lobbyView->ShowSelectionView(); });
    const auto fillAnew = [this] {
        FillView();
        ShowRunFace();
    };
    WhileLoaded(engine::texts.LanguageChanged, fillAnew);    // the settings open over the lobby
    WhileLoaded(_tournamentTimeManager->OnTournamentTickStarted, fillAnew);
    WhileLoaded(_tournamentTimeManager->OnTournamentTickFinished, fillAnew);
    _onLeaveLobby = _tournamentLobbyModel->OnLeaveLobby.Subscribe([this] { OnLeaveLobby(); });
    WhileLoaded(_remoteLayer->RegisterForConnectionState({.Disconnected = [this] { OnDisconnected(); }}).Disconnected);
    FillView();
}

void TournamentLobbyController::FillView() {
    const TournamentInfoModel& info = *_tournamentInfoModel;
    const int lives = info.InitialLifeCount, wins = info.RequiredWinCount;
    _lobbyView->FillSilverSelectionView(info.PrizeChips, Util::ChipFormat(info.EntryFeeChips), lives, wins);
    _lobbyView->FillGoldSelectionView(info.PrizeDiamonds, Util::ChipFormat(info.EntryFeeDiamonds), lives, wins);
    _lobbyView->FillMainView(info.PrizeChips, info.PrizeDiamonds, lives, wins);
    _lobbyView->SetOpen(info.IsActive);
    _lobbyView->SetEntriesOpen(info.IsActive && info.CanJoinSilverTournament,
                               info.IsActive && info.CanJoinGoldTournament);
}

void TournamentLobbyController::OnViewUnloadStarted() {
    _whileShown.Clear();
    _onLeaveLobby.Cancel();
}

void TournamentLobbyController::OnViewShown() {
    BaseLobbyController::OnViewShown();
    UpdateTosPpBadge();
    FillView();    // another tournament, with other fees, may have begun since the view was loaded
    if (_userModel->ActiveTournamentState()) {
        ShowRun();
        ShowLastGame();
    } else {
        _lobbyView->ShowSelectionView();
    }
    _userModel->LastGameStatus = LastGameStatus::None;

    _whileShown.Clear();
    _whileShown.Add(_errorModel->OnTournamentJoinError, [this](auto error) { OnJoinError(error); });
    _whileShown.Add(_errorModel->OnTournamentMatchMakeError, [this](auto error) { OnMatchMakeError(error); });
    _whileShown.Add(_errorModel->OnTournamentClientError, [this](auto error) { OnClientError(error); });
}

// Also called when the settings have closed, where new terms are read.
void TournamentLobbyController::Focus() {
    BaseLobbyController::Focus();
    if (_lobbyView) UpdateTosPpBadge();
}

void TournamentLobbyController::Hide() {
    BaseLobbyController::Hide();
    _whileShown.Clear();
    _leaveTimeout.Cancel();
    _onRoomLeft.Cancel();
}

void TournamentLobbyController::UpdateTosPpBadge() {
    _lobbyView->UpdateBadge(_tosPpModel->TosUpdated || _tosPpModel->PpUpdated);
}

// --- the run

void TournamentLobbyController::ShowRun() {
    const auto run = _userModel->ActiveTournamentState();
    if (!run) return;
    // A run with hearts needs no offers: these are left over from an expired run or a purchase whose answer was lost.
    if (run->RemainingLifeCount > 0 && !_tournamentOffersModel->GetOffers().empty()) _tournamentOffersModel->Clear();
    if (run->IsNeedToClaim && !Context->IsOpen<TournamentFinalPrizeController>())
        Context->Open<TournamentFinalPrizeController>();
    ShowRunFace();
}

void TournamentLobbyController::ShowRunFace() {
    const auto& run = _userModel->ActiveTournamentState();
    if (!run) return;
    // When all are won, the marker stays on the last step.
    const int step = run->IsNeedToClaim ? std::max(run->CurrentWinCount, 1) - 1 : run->CurrentWinCount;
    _lobbyView->ShowMainView(run->RemainingLifeCount, step, run->Type() == TournamentType::Gold);
}

void TournamentLobbyController::ShowLastGame() {
    if (_userModel->ActiveTournamentState()->IsNeedToClaim) return;
    // A friend's table can be joined from here, and its games are no part of the run.
    switch (_userModel->WasLastGameInTournament ? _userModel->LastGameStatus : LastGameStatus::None) {
        case LastGameStatus::Won: return Context->Open<ITournamentWinController>();
        case LastGameStatus::Lost: return Context->Open<ITournamentLoseController>();
        case LastGameStatus::None:
            if (!_tournamentOffersModel->GetOffers().empty()) Context->Open<ITournamentOfferController>();
    }
}

void TournamentLobbyController::OnLeaveLobby() {
    if (_userModel->LastGameStatus == LastGameStatus::None) Context->Close<ITournamentLobbyController>();
}

void TournamentLobbyController::OnDisconnected() {
    if (_userModel->ActiveTournamentState()) _onLeaveLobby.Cancel();
}

// --- buttons

void TournamentLobbyController::OnBackButtonPressed() {
    if (_userModel->ActiveTournamentState()) LeaveRoom();
    else _tournamentLobbyModel->SetIsActive(false);
}

// Without an answer he is home after a while, too. One that comes late, as from a room that he left before, isn't for
// this lobby.
void TournamentLobbyController::LeaveRoom() {
    constexpr double longest = 10;    // seconds, as the loading overlay awaits an answer
    if (_leaveTimeout.IsActive()) return;
    _requestService->SendLeaveRoom();
    const auto goHome = [this] { _tournamentLobbyModel->SetIsActive(false); };
    _onRoomLeft = _activeGameModel->OnLeaveRoom.Subscribe(goHome);
    _leaveTimeout = engine::DelayedCall(longest, goHome);
}

void TournamentLobbyController::OnInfoButtonPressed() {
    if (Context->IsOpen<ITournamentInfoController>()) return;
    const auto& run = _userModel->ActiveTournamentState();
    const int segment = run ? run->Segment : _tournamentInfoModel->Segment;
    _trackService->Track({.Counter = "tournament",
                          .Kingdom = TrackingName(),
                          .Phylum = "rules_screen_seen",
                          .Genus = _userModel->Genus(),
                          .Attribute = engine::Format("{0}:{1}", _tournamentInfoModel->RoomId, segment)});
    Context->Open<ITournamentInfoController>();
}

void TournamentLobbyController::OnTournamentSelected(int paymentType) {
    const TournamentInfoModel& info = *_tournamentInfoModel;
    const auto payment = static_cast<PaymentType>(paymentType);
    if (payment == PaymentType::Diamond && !info.CanJoinGoldTournament) return;
    if (payment == PaymentType::Chip && !info.CanJoinSilverTournament) return;
    _tournamentLobbyModel->IsJoinedClicked = true;
    _requestService->SendTournamentJoin(info.RoomId, paymentType);
}

void TournamentLobbyController::OnPlayButtonPressed() {
    const auto& run = _userModel->ActiveTournamentState();
    const bool isWon = run && run->IsNeedToClaim;    // its prize is on its way
    if (isWon || Context->IsOpen<ITournamentMatchMakeController>()) return;
    _tracker.TrackRun("play", std::to_string(_tracker.LivesLost()));
    Context->Open<ITournamentMatchMakeController>();
}

// --- errors

void TournamentLobbyController::OnJoinError(TournamentJoinError error) {
    using enum TournamentJoinError;
    switch (error) {
        case TournamentInactive: return ShowNotice("tournament_inactive_error");
        case InvalidPaymentType: return ShowNotice("tournament_invalid_payment_error");
        case NotEnoughChips: return ShowNotEnough(PaymentType::Chip);
        case NotEnoughDiamonds: return ShowNotEnough(PaymentType::Diamond);
        case NotEnoughLevel: return ShowPopup(TournamentMessages::LevelTooLow(_tournamentInfoModel->MinLevel));
        case InvalidRequest: return ShowNotice("tournament_general_error");
        case ErrorCodeTournamentLimit: return ShowPopup(TournamentMessages::LimitReached());
        default: return;
    }
}

void TournamentLobbyController::OnMatchMakeError(MatchMakeError error) {
    switch (error) {
        case MatchMakeError::CantFindOpponent: return ShowNotice("tournament_not_found_opponent_error");
        case MatchMakeError::ZeroRemainingLife: return ShowNotice("tournament_insufficient_live_error");
        case MatchMakeError::TournamentInactive: return ShowPopup(TournamentMessages::Inactive());
        default: return ShowNotice("tournament_general_error");
    }
}

void TournamentLobbyController::OnClientError(TournamentClientsError error) {
    if (error == TournamentClientsError::TournamentLoose || error == TournamentClientsError::TournamentOffer)
        ShowPopup(TournamentMessages::RunLost());
}

void TournamentLobbyController::ShowNotEnough(PaymentType paymentType) {
    const bool isGold = paymentType == PaymentType::Diamond;
    const Shortage shortage{.Currency = paymentType,
                            .Reason = isGold ? "tournament_gold_entry" : "tournament_silver_entry"};
    const char* offer = isGold ? "tournament_insufficient_diamond_error" : "tournament_insufficient_chip_error";
    ShowPopup(_shortagePopups.Make(shortage, Util::Localized(offer)).WithUniqueId(offer).Build());
    _promotionPopupManager->OnNotEnoughChip();
}

void TournamentLobbyController::ShowNotice(const char* key) {
    ShowPopup(TournamentMessages::Notice(Util::Localized(key)));
}

void TournamentLobbyController::ShowPopup(const TournamentMessages::Model& popup) {
    _basicPopupManager->CreateBasicPopup(popup);
}

}    // namespace Tessaro
