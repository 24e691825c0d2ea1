#pragma once
#include "engine/ui/slider.h"
#include "lobby/rooms/ICreateTableView.h"
#include "lobby/rooms/views/RoomSummaryView.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/InputFieldFormatter.h"
#include "shell/ui/TwoButtonField.h"

namespace Tessaro {

class CreateTableView : public BaseView, public ICreateTableView {
public:
    void SetListener(engine::Ref<ICreateTableListener> listener) override;
    void SetBetParameters(BetLimits limits) override;
    void SetRoomContent(const RoomContent& room, BetLimits limits) override;

    void Show() override;
    void Describe(engine::Fields& fields) override;

private:
    void OnSliderMoved(float value);
    void OnNumberConfirmed(std::int64_t cost);
    void OnTypeChosen(int index);

    engine::Ref<InputFieldFormatter> betField;
    engine::Ref<engine::Slider> betSlider;
    engine::Ref<TwoButtonField> tableTypeField;
    engine::Ref<RoomSummaryView> roomSummary;
    engine::Ref<engine::Text> minBetText, betRangeText;
    BetLimits _limits;
};

}    // namespace Tessaro
