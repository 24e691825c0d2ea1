#include "lobby/home/HomeTournament.h"

#include "engine/base/format.h"
#include "engine/texts/texts.h"
#include "lobby/home/HomeScreen.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "social/SocialScreens.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "social/tournament/ITournamentTimeManager.h"
#include "social/tournament/TournamentMessages.h"

namespace Tessaro {

using Messages::Notice;
using Util::Localized;

static void CloseTournamentScreens(const ContextLink& context) {
    context->Close<ITournamentInfoController>();
    context->Close<ITournamentLoseController>();
    context->Close<ITournamentOfferController>();
    context->Close<ITournamentWinController>();
    context->Close<ITournamentMatchMakeController>();
    context->Close<ITournamentLobbyController>();
}

HomeTournament::HomeTournament(HomeScreen& screen)
    : _screen(screen)
    , _info(screen.Locator->Require<TournamentInfoModel>())
    , _lobby(screen.Locator->Require<TournamentLobbyModel>())
    , _search(screen.Locator->Require<TournamentMatchMakeModel>())
    , _time(screen.Locator->Require<ITournamentTimeManager>())
    , _requestService(screen.Locator->Require<IRequestService>())
    , _openedNotice(screen.Locator->Require<IBasicPopupManager>()) {
    screen.Listen(_time->OnTournamentTickStarted, [this] { OnOpened(); });
    screen.Listen(_time->OnTournamentTick, [this](const std::string& timeLeft) { OnTick(timeLeft); });
    screen.Listen(_time->OnTournamentTickFinished, [this] { OnClosed(); });
    screen.Listen(_lobby->OnEnterLobby, [this] { OnLobbyEntered(); });
    screen.Listen(_lobby->OnLeaveLobby, [this] { ShowCard(); });    // the prize may have been claimed there
    screen.Listen(engine::texts.LanguageChanged, [this] { ShowCard(); });
}

void HomeTournament::Start() {
    if (!_info->IsActive) return OnClosed();
    EndOldRun();
    OnTick(_time->FormattedDate());
}

// While he was at a table, or still looked at its result, his tournament ended and the next one began.
void HomeTournament::EndOldRun() const {
    const auto run = _screen.User->ActiveTournamentState();
    if (!run || !run->IsExpired) return;
    _screen.User->ExpiredTournamentState = run;
    _screen.User->SetActiveTournamentState(nullptr);
}

void HomeTournament::OnOpened() {
    const std::string prize = Util::ChipFormat(_info->PrizeDiamonds);
    _openedNotice.Show(Notice(Localized("tournament_opened_text", prize, _info->RequiredWinCount))
                           .WithUniqueId("tournament_opened")
                           .ComingUnasked()
                           .Build());
}

void HomeTournament::OnTick(const std::string& timeLeft) {
    _isOn = true;
    _timeLeft = timeLeft;
    ShowCard();
}

void HomeTournament::OnClosed() {
    _openedNotice.End();
    _isOn = false;
    ShowCard();
    if (!_search->AreOpponentsFound()) return TellThatItIsOver();
    _onNoTable = _search->OnCancelled.Subscribe([this] { TellThatItIsOver(); });    // the game to come still counts
}

void HomeTournament::TellThatItIsOver() {
    _onNoTable.Cancel();
    const auto& run = _screen.User->ActiveTournamentState();
    if (!run || HasWon()) return;
    const auto leave = [user = _screen.User, lobby = _lobby, requests = _requestService, context = _screen.Context] {
        if (const auto& told = user->ActiveTournamentState(); told && told->IsCompleted)
            user->SetActiveTournamentState(nullptr);
        if (!lobby->IsActive()) return;
        CloseTournamentScreens(context);
        requests->SendLeaveRoom();
        lobby->SetIsActive(false);
    };
    const bool isGold = run->Type() == TournamentType::Gold;
    const std::string message = Localized(isGold ? "tournament_gold_closed_text" : "tournament_silver_closed_text");
    // The search may have said so already, but leads nowhere.
    _screen.Locator->Require<IBasicPopupManager>()->EndBasicPopup(TournamentMessages::OverId);
    _screen.ShowPopup(Notice(message, Messages::ClosingButton(PopupButtonType::Check, leave))
                          .ComingUnasked()
                          .WithUniqueId(TournamentMessages::OverId));
}

bool HomeTournament::HasWon() const {
    const auto& run = _screen.User->ActiveTournamentState();
    return run && run->IsNeedToClaim;
}

void HomeTournament::ShowCard() const {
    const auto& run = _screen.User->ActiveTournamentState();
    Item->IsPlayerActiveTournament = run && !run->IsCompleted;
    Item->GoldTournamentPrize = _isOn ? _info->PrizeDiamonds : 0;
    Item->MiddleContent =
        _isOn ? Localized("tournament_remaining_time", _timeLeft) : Localized("tournament_remaining_time_coming_soon");
    Item->IsPrizeWaiting = !_isOn && HasWon();
    Item->IsActive.SetValue(_isOn || Item->IsPrizeWaiting);
    if (_screen.View) _screen.View->UpdateMenuItem(*Item);
}

void HomeTournament::Enter() {
    UserModel& user = *_screen.User;
    if (user.Level < _info->MinLevel && !HasWon())
        return _screen.ShowPopup(Notice(Localized("tournament_level_warning_text", _info->MinLevel)));
    user.LastGameStatus = LastGameStatus::None;
    const auto run = user.ActiveTournamentState();
    if (HasWon() && !_info->IsActive) {    // the server lets nobody in, but pays the prize
        _lobby->SetIsActive(true);
    } else if (run && !run->IsCompleted) {
        _requestService->SendTournamentJoin(run->RoomId, static_cast<int>(run->PaymentType()));
    } else {
        user.SetActiveTournamentState(nullptr);
        _lobby->SetIsActive(true);
    }
    _screen.CloseSideScreens();
}

void HomeTournament::OnLobbyEntered() const {
    _screen.TrackClick("join_tournament");
    _screen.Track({.Counter = "tournament",
                   .Kingdom = "join_click",
                   .Attribute = engine::Format("{0}:{1}", _info->RoomId, _info->PrizeDiamonds)});
    _screen.Context->Open<ITournamentLobbyController>();
}

void HomeTournament::TellOfExpiredRun() {
    const auto run = std::exchange(_screen.User->ExpiredTournamentState, nullptr);
    if (!run) return;
    const bool isGold = run->Type() == TournamentType::Gold;
    const std::int64_t step = std::int64_t{run->CurrentWinCount} + 1;
    _screen.Track({.Counter = "tournament",
                   .Kingdom = isGold ? "gold" : "silver",
                   .Phylum = "tournament_end:expired",
                   .Class = std::to_string(step),
                   .Family = "chips:0",
                   .Attribute = engine::Format("{0}:{1}:{2}", _info->RoomId, run->CurrentJoinCount, run->Segment)});
    _screen.ShowPopup(Notice(Localized(isGold ? "tournament_end_gold_text" : "tournament_end_silver_text", step)));
    _lobby->SetIsActive(false);    // or the tournament's lobby, where the last game began, would open over this screen
}

}    // namespace Tessaro
