#include "lobby/rooms/CreateTableController.h"

#include "analytics/game/ILocalTrackingService.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

CreateTableController::CreateTableController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _currentRoom(locator.Require<CurrentRoomModel>())
    , _roomList(locator.Require<RoomModelList>())
    , _userModel(locator.Require<UserModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _shortagePopups(locator, context)
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _optimizationService(locator.Require<IOptimizationService>())
    , _requestService(locator.Require<IRequestService>()) {}

bool CreateTableController::IsPreconditionsSatisfied() const {
    const std::int64_t chips = _userModel->Chips;
    const std::int64_t required = ChipsToCreateTable(*_currentRoom, chips, MinChipRatio(*_optimizationService));
    if (chips >= required) return true;
    Logger::Info("Error occured while creating table. Min required chip {0}, but user has {1}", required, chips);
    _basicPopupManager->CreateBasicPopup(
        _shortagePopups.Make({.Reason = "create_table"}).WithUniqueId("LobbyNotEnoughChips").Build());
    return false;
}

engine::Task<> CreateTableController::LoadView() {
    return LoadInto(_createTableView, ViewName::CreateTableView, ViewLayer::Middle, this);
}

void CreateTableController::OnViewShown() {
    const auto limits = BetLimits::For(*_currentRoom, _userModel->Chips, MinChipRatio(*_optimizationService));
    _isPairs = false;
    _createTableView->SetBetParameters(limits);
    _createTableView->SetRoomContent(RoomContent::Of(*_currentRoom, *_roomList), limits);
}

void CreateTableController::OnCreateRequested() {
    _requestService->SendCreateTable(_bet, _isPairs);
    _activeGameModel->SetSource("create_table_" + _localTrackingService->GetActivePath(1));
}

}    // namespace Tessaro
