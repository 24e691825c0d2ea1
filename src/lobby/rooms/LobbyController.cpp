#include "lobby/rooms/LobbyController.h"

#include <cstdlib>

#include "analytics/game/ITrackService.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/device/application.h"
#include "engine/texts/texts.h"
#include "lobby/rooms/LastTable.h"
#include "lobby/rooms/QuickPlay.h"
#include "lobby/rooms/RoomContent.h"
#include "lobby/rooms/TableFilterController.h"
#include "lobby/rooms/TableRules.h"
#include "lobby/rooms/views/TableViewEntry.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "server_link/responses/MembershipResponses.h"
#include "shell/audio/IAudioController.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "social/SocialScreens.h"
#include "social/models/IFriendsManager.h"
#include "social/models/LoyaltyModels.h"
#include "social/profile/IProfileService.h"
#include "store/models/StoreData.h"
#include "store/promotions/IPromotionPopupManager.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/models/TosPpModel.h"

namespace Tessaro {

LobbyController::LobbyController(IServiceLocator& locator, IContext* context)
    : BaseLobbyController(locator, context)
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _currentRoom(locator.Require<CurrentRoomModel>())
    , _tableFilter(locator.Require<ITableFilter>())
    , _timingManager(locator.Require<ITimingManager>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _friendsManager(locator.Require<IFriendsManager>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _audioController(locator.Require<IAudioController>())
    , _profileService(locator.Require<IProfileService>())
    , _tosPpModel(locator.Require<TosPpModel>())
    , _loyaltyUserModel(locator.Require<LoyaltyUserModel>())
    , _optimizationService(locator.Require<IOptimizationService>())
    , _promotionPopupManager(locator.Get<IPromotionPopupManager>())
    , _roomList(locator.Require<RoomModelList>())
    , _storeData(locator.Require<StoreData>())
    , _filterOptions(locator.Require<TableFilterOptions>())
    , _requestService(locator.Require<IRequestService>())
    , _joinRoomEvent(locator)
    , _notEnoughChips(locator, context)
    , _minPercent(MinChipRatio(*_optimizationService)) {}

engine::Task<> LobbyController::LoadView() {
    return LoadInto(_lobbyView, ViewName::LobbyView, ViewLayer::Bottom, this);
}

void LobbyController::OnViewLoaded() {
    WhileLoaded(_tableFilter->OnFilterApplied, [this](bool isEligible) { UpdateTables(isEligible); });
    WhileLoaded(_friendsManager->OnFriendListUpdated, [this](const IFriendsManager::Friends&) { UpdateFriendBadge(); });
    WhileLoaded(_loyaltyUserModel->OnUpdated, [this] { UpdateLoyaltyBadge(); });
    WhileLoaded(_currentRoom->OnTableUpdated, [this] { ApplyFilter(); });
    WhileLoaded(_currentRoom->JoinRoomResulted, [this](int result) {
        if (result != 0) ShowRooms();    // back to the room that the player is still in
    });
    WhileLoaded(engine::texts.LanguageChanged, [this] {
        if (!Context->IsOpen<ILobbyController>()) return;
        ApplyFilter();
        ShowRooms();
    });
    _remoteLayer->Resume();
}

void LobbyController::OnViewShown() {
    BaseLobbyController::OnViewShown();
    _audioController->PlayMusic(AudioClipType::LobbyBackground);
    _tableListInterval = _timingManager->SetInterval(
        engine::TimeSpan::FromSeconds(UpdateTableDuration), [this] { RequestTables(); }, /*invokeInStart=*/false);
    Logger::Info("Prev table filter options; {0}", _filterOptions->ToString());
    ApplyFilter();
    UpdateFriendBadge();
    UpdateTosPpBadge();
    ShowRooms();
    if (_currentRoom->PendingRoom) _joinRoomEvent.Execute(ChosenRoomId());    // the answer came at a table
    ShowKickPopup();
    UpdateLoyaltyBadge();
}

void LobbyController::Focus() {
    BaseLobbyController::Focus();
    if (_lobbyView) UpdateTosPpBadge();
}

void LobbyController::Hide() {
    BaseLobbyController::Hide();
    _tableListInterval.Cancel();
    _leaveTimeout.Cancel();
    _onLeaveAnswered.Cancel();
    _audioController->StopMusic();
}

void LobbyController::OnViewUnloadStarted() {
    if (_lobbyView) _remoteLayer->Pause();    // what arrives from now on is for the next context
}

void LobbyController::RequestTables() {
    if (!engine::application.IsPaused()) _requestService->SendTableListRequest();
}

void LobbyController::ApplyFilter() {
    _tableFilter->ApplyFilter(_userModel->Chips, _currentRoom->Tables, *_filterOptions, _minPercent);
}

void LobbyController::UpdateTables(bool isEligible) {
    _isEligible = isEligible;
    Tables& tables = _currentRoom->Tables;
    _lobbyView->SetVisibleNotEligibleView(isEligible, tables.empty());
    SortTables(tables, _userModel->Chips, _loyaltyUserModel->LoyaltyType);
    for (const auto& table : tables)
        Logger::Info("Table {0}: cost {1}, pot {2}", table->Id, table->GameCost, table->Bet);
    _lobbyView->SetLobbyParameters(Util::Localized("players_count", _currentRoom->Users), RoomTitle(*_currentRoom),
                                   DisplayName());
    _lobbyView->SetTablesStatus(tables);
}

void LobbyController::UpdateFriendBadge() { _lobbyView->UpdateFriendBadge(_friendsManager->OnlineCount()); }

void LobbyController::UpdateTosPpBadge() {
    _lobbyView->UpdateTosPpBadge(_tosPpModel->PpUpdated || _tosPpModel->TosUpdated);
}

void LobbyController::UpdateLoyaltyBadge() { _lobbyView->SetLoyaltyType(_loyaltyUserModel->LoyaltyType); }

void LobbyController::ShowRooms() { _lobbyView->GenerateRoomListScroller(_roomList->GetRooms(), ChosenRoomId()); }

std::string LobbyController::DisplayName() const {
    return _userModel->FirstName.empty() ? _userModel->Username : _userModel->FirstName + " " + _userModel->LastName;
}

void LobbyController::OnScrollIndexChanged(int latestIndex, int newIndex, const Cards& views, const Tables& tables) {
    if (tables.empty()) return;
    const int step = newIndex > latestIndex ? 1 : -1;
    for (int i = 1; i <= std::abs(newIndex - latestIndex); ++i) {
        const int position = newIndex + i * step;
        TableViewEntry& card = *views[WrapIndex(position, views.size())];
        card.SetPlayerName(DisplayName());
        card.SetTableModel(tables[WrapIndex(position, tables.size())]);
    }
}

void LobbyController::OnRoomIndexChanged(int roomIndex) {
    const auto& rooms = _roomList->GetRooms();
    const bool hasLeft = _currentRoom->Id == -1;    // while the plate still turned
    if (hasLeft || roomIndex >= std::ssize(rooms) || rooms[roomIndex]->Id == ChosenRoomId()) return;
    _tableFilter->ClearCache();
    _currentRoom->PendingRoom = rooms[roomIndex];
    _joinRoomEvent.Execute(rooms[roomIndex]->Id);
}

void LobbyController::OnSitRequested(int seatIndex, const TableModel& table) {
    // The leaderboard has no close button: a press beside it closes it.
    if (Context->IsOpen<ILeaderboardController>()) {
        _lobbyView->GiveTimeToLook();    // the second half of a double press would sit down
        return Context->Close<ILeaderboardController>();
    }
    const std::string room = engine::ToLower(_currentRoom->Name);
    if (_userModel->Chips < table.GameCost) {
        _trackService->Track(
            {.Counter = "sit", .Kingdom = "failure", .Phylum = "not_enough_chip", .Genus = _userModel->Genus()});
        return ShowNotEnoughChipsView(engine::Format("{0}:{1}:{2}", room, table.GameCost, table.Bet));
    }
    _requestService->SendJoinTable(seatIndex, table.Id);
    _activeGameModel->SetSource(room);
}

void LobbyController::OnProfileRequested(const std::string& userId) {
    std::int64_t id = 0;
    if (!engine::TryParseNumber(userId, engine::NumberStyle::Whole, id))
        return Logger::Error("[LobbyController]::OnProfileRequested {0} is no user id", userId);
    const auto isStillHere = [context = Context] { return context->IsOpen<ILobbyController>(); };
    engine::ReportIfFails(_profileService->OpenProfile(id, Context, isStillHere));
}

void LobbyController::OnPlayNowButtonPressed() {
    _storeData->Source = "room";
    TrackClick("play_now_room");
    _activeGameModel->SetSource("play_now_room");
    if (_filterOptions->IsAnyTable()) RequestQuickPlay(*_optimizationService, *_requestService, "lobby");
    else SitWithinFilter();
}

// The request for any table can't name the kind of game.
void LobbyController::SitWithinFilter() {
    ApplyFilter();    // the player may have changed it since the last list came
    Tables tables = _currentRoom->Tables;
    // The fullest and then the dearest stand first. Who has chosen no bet gets the lowest.
    if (_filterOptions->BetOptionIndex() == 0) std::ranges::stable_sort(tables, {}, &TableModel::GameCost);
    if (_isEligible)
        for (const auto& table : tables) {
            const auto& seats = table->Users;
            const auto seat = std::ranges::find_if(seats, [](const auto& player) { return !player; });
            if (seat != seats.end() && CanSitAt(*table, _userModel->Chips, _loyaltyUserModel->LoyaltyType))
                return _requestService->SendJoinTable(static_cast<int>(seat - seats.begin()), table->Id);
        }
    const char* reason = _isEligible ? "table_filter_there_is_no_proper_table" : "table_filter_not_eligible";
    _basicPopupManager->CreateBasicPopup(Messages::Notice(Util::Localized(reason)).Build());
}

void LobbyController::OnCreateTableButtonPressed() {
    TrackClick("create_table_room");
    Context->Open<ICreateTableController>();
    CloseFriendsAndLeaderboard();
}

void LobbyController::OnFilterTableButtonPressed() {
    Context->Open<TableFilterController>();
    CloseFriendsAndLeaderboard();
}

// A refusal leads home as well, and so does no answer. One that comes later may find him in another room.
void LobbyController::OnBackButtonPressed() {
    if (_leaveTimeout.IsActive()) return;
    _tableFilter->ClearCache();
    _requestService->SendLeaveRoom();
    _filterOptions->ResetFilters();
    _onLeaveAnswered =
        _remoteLayer->RegisterForResponse<LeaveRoomResponse>([this](const LeaveRoomResponse&) { GoHome(); });
    _leaveTimeout = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(LeaveDuration), [this] { GoHome(); });
}

void LobbyController::GoHome() {
    _currentRoom->Clear();
    Context->Close<ILobbyController>();
}

void LobbyController::ShowNotEnoughChipsView(const std::string& reason) {
    _notEnoughChips.Show({.Reason = reason});
    if (_promotionPopupManager) _promotionPopupManager->OnNotEnoughChip();
}

void LobbyController::ShowKickPopup() {
    if (_activeGameModel->KickReason == KickReason::None || !_currentRoom->IsInLobby()) return;
    _basicPopupManager->CreateBasicPopup(Messages::Notice(WhyKicked(*_activeGameModel)).Build());
    _activeGameModel->Clear();
}

}    // namespace Tessaro
