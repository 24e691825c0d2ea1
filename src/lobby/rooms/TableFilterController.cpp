#include "lobby/rooms/TableFilterController.h"

#include "analytics/game/ITrackService.h"
#include "engine/base/format.h"
#include "lobby/models/RoomModel.h"
#include "lobby/rooms/TableRules.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"

namespace Tessaro {

static const char* TrackingNameOf(TableTypeFilter type) {
    if (type == TableTypeFilter::All) return "hepsi";
    return type == TableTypeFilter::Singles ? "tek" : "esli";
}

TableFilterController::TableFilterController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _tableFilter(locator.Require<ITableFilter>())
    , _currentRoom(locator.Require<CurrentRoomModel>())
    , _roomList(locator.Require<RoomModelList>())
    , _userModel(locator.Require<UserModel>())
    , _trackService(locator.Require<ITrackService>())
    , _options(locator.Require<TableFilterOptions>())
    , _requestService(locator.Require<IRequestService>())
    , _minPercent(MinChipRatio(*locator.Require<IOptimizationService>())) {}

engine::Task<> TableFilterController::LoadView() {
    return LoadInto(_filterView, ViewName::TableFilterView, ViewLayer::Middle, this);
}

void TableFilterController::OnViewShown() {
    _filterView->SetBetParameters(_options->BetOptionIndex(), _options->GetBetOptionsText());
    _filterView->SetTablePairFilter(_options->TableTypeFilter);
    _filterView->SetRoomContent(RoomContent::Of(*_currentRoom, *_roomList),
                                Util::NumberToString(_currentRoom->MinCost));
}

// The room's list lacks the tables that the last choice has hidden.
void TableFilterController::OnCloseRequested() {
    Context->Close<TableFilterController>();
    _requestService->SendTableListRequest();
}

void TableFilterController::OnFilterSelected() {
    _tableFilter->ApplyFilter(_userModel->Chips, _currentRoom->Tables, *_options, _minPercent);
    const BetRange& range = _options->GetCurrentBetRange();
    _trackService->Track(
        {.Counter = "click",
         .Kingdom = "room",
         .Phylum = "filter_tables",
         .Class = engine::Format("{0}:{1}:{2}", range.Min, range.Max, TrackingNameOf(_options->TableTypeFilter)),
         .Genus = _userModel->Genus()});
    OnCloseRequested();
    Logger::Info("Selected filter options; {0}", _options->ToString());
}

}    // namespace Tessaro
