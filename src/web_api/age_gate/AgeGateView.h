#pragma once
#include "shell/screens/BaseView.h"
#include "shell/ui/UiButton.h"
#include "web_api/age_gate/IAgeGateView.h"

namespace Tessaro {

// Two panels: the choice of an age range, and the wait of one who is too young.
class AgeGateView : public BaseView, public IAgeGateView {
public:
    void SetAgeGateState(AgeGateState state) override;
    void SetAgeRanges(const std::vector<RegionalAgeRange>& ranges) override;
    void SetTimer(std::int64_t seconds) override;
    void SetPlayerId(const std::string& id) override;

    void OnRangeSelected(int index);
    void Describe(engine::Fields& fields) override;

private:
    static constexpr int NoRange = -1;

    void OnApprovePressed();
    void OnUpdatePressed();

    engine::Ref<engine::Node> rangePanel, waitingPanel;
    engine::Ref<UiButton> approveButton, updateButton;
    engine::Ref<engine::Text> countdownText, playerIdText;
    // A button, a label and a mark for each range that there is room for.
    std::vector<engine::Ref<engine::Rectangle>> rangeButtons;
    std::vector<engine::Ref<engine::Text>> rangeLabels;
    std::vector<engine::Ref<engine::Node>> selectionMarks;
    float rangesWidth = 0, rangeGap = 0;    // of the row that the ranges share

    int _selectedRange = NoRange;
};

}    // namespace Tessaro
