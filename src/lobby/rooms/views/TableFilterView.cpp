#include "lobby/rooms/views/TableFilterView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void TableFilterView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("betDropDown", betDropDown);
    fields.Link("tableTypeField", tableTypeField);
    fields.Link("tableTypeIcon", tableTypeIcon);
    fields.Link("roomSummary", roomSummary);
    fields.Link("minBetText", minBetText);
    fields.Operation("OnBetChosen", _listener, &ITableFilterListener::OnBetOptionChanged);
    fields.Operation("OnTypeChosen", this, &TableFilterView::OnTypeChosen);
    fields.Operation("OnFilter", _listener, &ITableFilterListener::OnFilterSelected);
    fields.Operation("OnClose", _listener, &ITableFilterListener::OnCloseRequested);
}

void TableFilterView::SetBetParameters(int index, std::vector<std::string> options) {
    betDropDown->UpdateItems(std::move(options));
    betDropDown->SetIndex(index);
}

void TableFilterView::SetRoomContent(const RoomContent& room, const std::string& minBet) {
    roomSummary->Fill(room);
    minBetText->SetText(Util::Localized("lobby_min_bet", minBet));
}

void TableFilterView::SetTablePairFilter(TableTypeFilter type) {
    tableTypeField->SetIndex(static_cast<int>(type));
    tableTypeIcon->SetActive(type != TableTypeFilter::All);
}

void TableFilterView::OnTypeChosen(int index) {
    const auto type = static_cast<TableTypeFilter>(index);
    SetTablePairFilter(type);
    if (_listener) _listener->OnTableTypeFilterChanged(type);
}

}    // namespace Tessaro
