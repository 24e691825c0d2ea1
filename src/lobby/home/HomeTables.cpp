#include "lobby/home/HomeTables.h"

#include "engine/base/text.h"
#include "lobby/LobbyScreens.h"
#include "lobby/home/HomeScreen.h"
#include "lobby/models/RoomModel.h"
#include "lobby/rooms/LastTable.h"
#include "lobby/rooms/QuickPlay.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/MembershipResponses.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "store/promotions/IPromotionPopupManager.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

static const char* TrackedRefusal(int errorCode) {
    switch (errorCode) {
        case 1: return "closed";
        case 3: return "not_enough";
        case 5: return "game_full";
        case 6: return "not_eligible";
        case 99: return "table_closed";
        default: return "unknown_reason";
    }
}

HomeTables::HomeTables(HomeScreen& screen)
    : _screen(screen)
    , _shortages(screen)
    , _rooms(screen.Locator->Require<RoomModelList>())
    , _room(screen.Locator->Require<CurrentRoomModel>())
    , _game(screen.Locator->Require<ActiveGameModel>())
    , _remoteLayer(screen.Locator->Require<IRemoteLayer>())
    , _requestService(screen.Locator->Require<IRequestService>())
    , _transitionManager(screen.Locator->Require<ITransitionManager>())
    , _experiments(screen.Locator->Require<IOptimizationService>())
    , _promotions(screen.Locator->Get<IPromotionPopupManager>())
    , _joinRoomEvent(*screen.Locator) {
    screen.Listen(_room->JoinRoomResulted, [this](int errorCode) { OnRoomJoined(errorCode); });
    screen.Listen(_room->OnTableUpdated, [this] { OnTablesListed(); });
    screen.Listen(_game->OnCreateTable, [this](int errorCode) { OnTableCreated(errorCode); });
    screen.Listen(_game->OnJoinTable, [this] { OnTableJoined(); });
    screen.Listen(_game->OnJoinTableError, [this](int errorCode) { OnTableRefused(errorCode); });
    screen.Listen(screen.Locator->Require<ServerConfigModel>()->OnSafeGameRequested, [this] { PlayNow(); });
    // After a reconnect nobody answers the requests that were sent before it.
    screen.Listen(_transitionManager->OnTransitionCompleted,
                  [this](ContextType, ContextType) { _game->ForgetAcceptedBets(); });
}

void HomeTables::PlayNow() {
    _screen.TrackClick("play_now_lobby");
    _game->SetSource("play_now_lobby");
    RequestQuickPlay(*_experiments, *_requestService, "main");
}

void HomeTables::EnterRoom() {
    _screen.TrackClick("choose_table");
    JoinFirstRoom(Awaited::Lobby, "OnRoomSelected");
}

void HomeTables::CreateTable() {
    _screen.TrackClick("create_table_lobby");
    JoinFirstRoom(Awaited::TableCreation, "OnCreateTableSelected");
}

void HomeTables::JoinFirstRoom(Awaited next, const char* logLine) {
    _screen.CloseSideScreens();
    _rooms->SelectedItemType = MenuItemType::ClassicRooms;
    if (_rooms->GetRooms().empty()) return;
    const std::shared_ptr<RoomModel> room = _rooms->GetRooms().front();
    Logger::Info("{0}: Room; id: {1}, name: {2}", logLine, room->Id, room->Name);
    _room->PendingRoom = room;
    _awaited = next;
    _joinRoomEvent.Execute(room->Id);
}

void HomeTables::OnRoomJoined(int errorCode) {
    if (errorCode == Constants::Success) return;
    _awaited = Awaited::Nothing;
    _screen.ShowPopup(Messages::Notice(Util::Localized("room_refused")).WithUniqueId("room_refused"));
}

void HomeTables::OnTablesListed() {
    if (_room->PendingRoom || _room->Id < 0) return;    // the list of an earlier room
    switch (std::exchange(_awaited, Awaited::Nothing)) {
        case Awaited::Lobby: _room->Source = "lobby"; return _screen.Context->Open<ILobbyController>();
        case Awaited::TableCreation: _room->Source = "main"; return _screen.Context->Open<ICreateTableController>();
        case Awaited::Nothing: return;
    }
}

// The lobby writes the room's name in lower case into the source.
bool HomeTables::IsSourceTheRoom() const {
    return !_room->Name.empty() && _game->Source().starts_with(engine::ToLower(_room->Name));
}

void HomeTables::OnTableJoined() {
    if (!_game->IsBetAccepted()) {
        _requestService->SendReturnToRoom();
        return TellThatInviterHasGoneOn();
    }
    if (_game->GameType != ActiveGameModel::GameMode::Tournament && IsSourceTheRoom())
        _screen.Track({.Counter = "sit", .Kingdom = "success"});
    _remoteLayer->Pause();    // what follows is for the table's screen
    _transitionManager->Switch(ContextInitializerType::Game);
}

// The inviter sits at another table than the invitation named: for a higher bet, or in the other kind of game.
void HomeTables::TellThatInviterHasGoneOn() {
    constexpr char reason[] = "invited_to_table_error";
    // An earlier notice would keep this one from showing.
    _screen.Locator->Require<IBasicPopupManager>()->EndBasicPopup(reason);
    _screen.ShowPopup(Messages::Notice(Util::Localized(reason)).WithUniqueId(reason));
}

void HomeTables::OnTableRefused(int errorCode) {
    if (IsSourceTheRoom()) _screen.Track({.Counter = "sit", .Kingdom = "failure", .Phylum = TrackedRefusal(errorCode)});
    if (errorCode == Constants::Error::NotEnoughChips) {
        if (_game->CanPayAcceptedBet(_screen.User->Chips)) return TellThatInviterHasGoneOn();
        return _shortages.ShowNotEnough(PaymentType::Chip, IsSourceTheRoom() ? "sit" : _game->SourceValue());
    }
    // The player whom he wanted to join has left. The table may still be there.
    const bool isInviterGone = errorCode == static_cast<int>(JoinTableError::Closed) && _game->HasAcceptedBet();
    const std::string term = isInviterGone                        ? "invited_to_table_error"
                             : JoinTable::IsValidError(errorCode) ? "join_table_error_" + std::to_string(errorCode)
                                                                  : "dirar_generic_error";
    const auto refresh = [requests = _requestService] { requests->SendTableListRequest(); };
    _screen.ShowPopup(
        Messages::Notice(Util::Localized(term), Messages::ClosingButton(PopupButtonType::Check, refresh)));
}

void HomeTables::OnTableCreated(int errorCode) {
    if (errorCode == CreateTableResponse::CreateTableInsufficientChips) {
        _shortages.ShowNotEnough(PaymentType::Chip, _game->SourceValue());
        if (_promotions) _promotions->OnNotEnoughChip();
    } else if (errorCode != Constants::Success) {
        const bool isNotEligible = errorCode == CreateTableResponse::CreateTableNotEligible;
        _screen.ShowPopup(
            Messages::Notice(Util::Localized(isNotEligible ? "create_table_not_eligible" : "create_table_refused")));
        _game->Clear();
    }
}

void HomeTables::TellWhyKicked() {
    if (_room->IsInLobby() || _game->KickReason == KickReason::None) return;    // in a room its lobby tells it
    const std::string message = WhyKicked(*_game);
    if (_game->KickReason == KickReason::NotEnoughChip) _shortages.ShowOutOfChipsAtTable(message, _game->SourceValue());
    else _screen.ShowPopup(Messages::Notice(message));
    _game->Clear();
}

}    // namespace Tessaro
