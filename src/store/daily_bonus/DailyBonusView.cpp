#include "store/daily_bonus/DailyBonusView.h"

#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"
#include "shell/utils/TextIcons.h"

namespace Tessaro {

static constexpr char ButtonTextFormat[] = "{0} {1}";

void DailyBonusView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Links("dailyBonusCells", dailyBonusCells);
    fields.Link("activatedButtonRewardText", activatedButtonRewardText);
    fields.Link("deactivatedButtonRewardText", deactivatedButtonRewardText);
    fields.Link("noAdButtonRewardText", noAdButtonRewardText);
    fields.Link("adButtonRewardText", adButtonRewardText);
    fields.Link("animator", animator);
    fields.Link("countdownText", countdownText);
    fields.Link("activatedRewardButton", activatedRewardButton);
    fields.Link("deactivatedRewardButton", deactivatedRewardButton);
    fields.Link("noAdFooter", noAdFooter);
    fields.Link("withAdFooter", withAdFooter);
    fields.Operation("DisableAnimator", this, &DailyBonusView::DisableAnimator);
    fields.Operation("OnCloseButtonPressed", _listener, &IDailyBonusListener::OnClaim);
    fields.Operation("OnRewardButtonPressed", _listener, &IDailyBonusListener::OnClaim);
    fields.Operation("OnDayButtonPressed", this, &DailyBonusView::OnDayButtonPressed);
    fields.Operation("OnWatchAdAndClaimButtonPressed", _listener, &IDailyBonusListener::OnWatchAndClaim);
}

void DailyBonusView::SetDailyBonusData(const DailyBonusData::ChipsByDay& totalBonuses, int sequence) {
    for (const auto& [key, reward] : totalBonuses) {
        int day = 0;
        if (!engine::TryParseNumber(key, engine::NumberStyle::Whole, day)) continue;
        if (day >= 1 && day <= std::ssize(dailyBonusCells)) dailyBonusCells[day - 1]->Fill(day, sequence, reward);
        if (day != sequence || !reward) continue;
        for (const auto& text : {activatedButtonRewardText, deactivatedButtonRewardText, noAdButtonRewardText})
            text->SetText(engine::Format(ButtonTextFormat, *reward, TextIcons::Tag(TextIcons::Chip)));
    }
}

void DailyBonusView::SetAdmobData(std::int64_t admobBonus, bool isAdAvailable, LayoutOption) {
    noAdFooter->SetActive(!isAdAvailable);
    withAdFooter->SetActive(isAdAvailable);
    adButtonRewardText->SetText(engine::Format(ButtonTextFormat, admobBonus, TextIcons::Tag(TextIcons::Chip)));
}

void DailyBonusView::CompleteClaimed() {
    for (const auto& cell : dailyBonusCells) cell->CompleteClaimed();
}

void DailyBonusView::DeactivateRewardButton() {
    noAdFooter->SetActive(false);
    withAdFooter->SetActive(false);
}

void DailyBonusView::DisableAnimator() {
    animator->SetEnabled(false);
    StartRoutine(CountDown());
    engine::Ref<DailyBonusCell> previous;
    for (const auto& cell : dailyBonusCells) cell->InitAnimations(std::exchange(previous, cell));
}

engine::Routine DailyBonusView::CountDown() {
    constexpr int secondsUntilCollect = 3;
    for (int left = secondsUntilCollect; left > 0; --left) {
        countdownText->SetText(std::to_string(left));
        co_await engine::RealSeconds{1};
    }
    deactivatedRewardButton->SetActive(false);
    activatedRewardButton->SetActive(true);
}

void DailyBonusView::OnDayButtonPressed(int day) {
    Logger::Info("OnDayButtonPressed {0}", day);
    if (_listener) _listener->OnClaim();
}

}    // namespace Tessaro
