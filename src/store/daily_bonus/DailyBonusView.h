#pragma once
#include "shell/screens/BaseView.h"
#include "store/daily_bonus/DailyBonusCell.h"
#include "store/daily_bonus/IDailyBonusView.h"

namespace Tessaro {

// Seven days, and two ways to collect today's chips. Closing it collects them too.
class DailyBonusView : public BaseView, public IDailyBonusView {
public:
    void SetDailyBonusData(const DailyBonusData::ChipsByDay& totalBonuses, int sequence) override;
    void SetAdmobData(std::int64_t admobBonus, bool isAdAvailable, LayoutOption activeLayout) override;
    void CompleteClaimed() override;
    void DeactivateRewardButton() override;
    void Describe(engine::Fields& fields) override;

private:
    void DisableAnimator();    // called when the opening animation ends
    engine::Routine CountDown();
    void OnDayButtonPressed(int day);

    std::vector<engine::Ref<DailyBonusCell>> dailyBonusCells;
    engine::Ref<engine::Text> activatedButtonRewardText, deactivatedButtonRewardText, noAdButtonRewardText,
        adButtonRewardText;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Text> countdownText;
    engine::Ref<engine::Node> activatedRewardButton, deactivatedRewardButton, noAdFooter, withAdFooter;
};

}    // namespace Tessaro
