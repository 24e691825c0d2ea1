#include "lobby/rooms/views/CreateTableView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void CreateTableView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("betField", betField);
    fields.Link("betSlider", betSlider);
    fields.Link("tableTypeField", tableTypeField);
    fields.Link("roomSummary", roomSummary);
    fields.Link("minBetText", minBetText);
    fields.Link("betRangeText", betRangeText);
    fields.Operation("OnSliderMoved", this, &CreateTableView::OnSliderMoved);
    fields.Operation("OnNumberConfirmed", this, &CreateTableView::OnNumberConfirmed);
    fields.Operation("OnTypeChosen", this, &CreateTableView::OnTypeChosen);
    fields.Operation("OnCreate", _listener, &ICreateTableListener::OnCreateRequested);
    fields.Operation("OnClose", _listener, &ICreateTableListener::OnCloseRequested);
}

void CreateTableView::SetListener(engine::Ref<ICreateTableListener> listener) {
    _listener = listener;
    betSlider->SetRange(0, BetLimits::BetSliderMaxValue);
}

void CreateTableView::Show() {
    tableTypeField->SetIndex(0);
    BaseView::Show();
}

void CreateTableView::SetBetParameters(BetLimits limits) {
    _limits = limits;
    minBetText->SetText(Util::Localized("lobby_min_bet_to_open", Util::NumberToString(limits.Min)));
    betField->SetMinValue(limits.Min);
    betField->SetMaxValue(limits.Max);
    betField->SetLimitedValue(limits.Max);
}

void CreateTableView::SetRoomContent(const RoomContent& room, BetLimits limits) {
    roomSummary->Fill(room);
    betRangeText->SetText(
        Util::Localized("bet_range_info", Util::NumberToString(limits.Min), Util::NumberToString(limits.Max)));
}

void CreateTableView::OnSliderMoved(float value) {
    const std::int64_t cost = _limits.CostAt(value);
    betField->SetValue(cost);
    if (_listener) _listener->OnBetOptionChanged(cost);
}

void CreateTableView::OnNumberConfirmed(std::int64_t cost) {
    betSlider->SetValueQuietly(_limits.SliderAt(cost));    // the slider's event would round the typed amount
    if (_listener) _listener->OnBetOptionChanged(cost);
}

void CreateTableView::OnTypeChosen(int index) {
    if (_listener) _listener->OnTableTypeChanged(index != 0);
}

}    // namespace Tessaro
