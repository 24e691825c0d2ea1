#pragma once
#include "shell/screens/BaseView.h"
#include "shell/ui/UiButton.h"
#include "store/daily_bonus/DailyBonusDayView.h"
#include "store/daily_bonus/IDailyBonusView.h"

namespace Tessaro {

// The daily bonus with its days in one row. No controller opens this layout.
class DailyBonusRowView : public BaseView {
public:
    void SetListener(engine::Ref<IDailyBonusListener> listener) { _listener = std::move(listener); }
    void SetDailyBonusData(int currentBonus, const DailyBonusData::ChipsByDay& totalBonuses, int sequence);
    void SetAdmobData(std::int64_t admobBonus, bool isAdAvailable, LayoutOption activeLayout);
    void Describe(engine::Fields& fields) override;

private:
    enum Button { Claim = 0, ClaimOnRight = 1, ClaimAfterVideo = 2 };

    void OnButtonPressed(int number);
    void ShowButton(Button button, bool isShown) { claimButtons.at(button)->GetNode().SetActive(isShown); }

    engine::Ref<engine::Image> collectButtonGoldImage;
    engine::Ref<engine::Text> collectButtonText, collectAdmobButtonText;
    DailyBonusDayView::Sprites daySprites, dayBackgroundSprites;
    std::vector<engine::Ref<DailyBonusDayView>> dayViews;
    std::vector<engine::Ref<UiButton>> claimButtons;
    engine::Ref<engine::Node> loadingPanel;
    engine::Ref<IDailyBonusListener> _listener;
};

}    // namespace Tessaro
