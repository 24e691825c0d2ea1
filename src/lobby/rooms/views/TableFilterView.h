#pragma once
#include "lobby/rooms/ITableFilterView.h"
#include "lobby/rooms/views/RoomSummaryView.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/DropDown.h"
#include "shell/ui/TwoButtonField.h"

namespace Tessaro {

// The choices of `tableTypeField` stand in the order of TableTypeFilter.
class TableFilterView : public BaseView, public ITableFilterView {
public:
    void SetBetParameters(int index, std::vector<std::string> options) override;
    void SetRoomContent(const RoomContent& room, const std::string& minBet) override;
    void SetTablePairFilter(TableTypeFilter type) override;

    void Describe(engine::Fields& fields) override;

private:
    void OnTypeChosen(int index);

    engine::Ref<DropDown> betDropDown;
    engine::Ref<TwoButtonField> tableTypeField;
    engine::Ref<engine::Node> tableTypeIcon;
    engine::Ref<RoomSummaryView> roomSummary;
    engine::Ref<engine::Text> minBetText;
};

}    // namespace Tessaro
