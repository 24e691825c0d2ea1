#include "store/daily_bonus/DailyBonusRowView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void DailyBonusRowView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("collectButtonGoldImage", collectButtonGoldImage);
    fields.Link("collectButtonText", collectButtonText);
    fields.Link("collectAdmobButtonText", collectAdmobButtonText);
    fields.Value("daySprites", daySprites);
    fields.Value("dayBackgroundSprites", dayBackgroundSprites);
    fields.Links("dayViews", dayViews);
    fields.Links("claimButtons", claimButtons);
    fields.Link("loadingPanel", loadingPanel);
    fields.Operation("OnButtonPressed", this, &DailyBonusRowView::OnButtonPressed);
}

void DailyBonusRowView::SetDailyBonusData(int currentBonus, const DailyBonusData::ChipsByDay& totalBonuses,
                                          int sequence) {
    for (const Button button : {Claim, ClaimOnRight, ClaimAfterVideo}) ShowButton(button, button == Claim);
    if (sequence >= 0 && sequence < std::ssize(daySprites)) collectButtonGoldImage->SetSprite(daySprites[sequence]);
    collectButtonText->SetText(Util::ChipFormat(currentBonus));
    for (int day = 1; day <= std::ssize(dayViews); ++day)
        for (const auto& [key, amount] : totalBonuses)
            if (amount && key == std::to_string(day))
                dayViews[day - 1]->Fill({.Amount = *amount, .Number = day, .Today = sequence}, daySprites,
                                        dayBackgroundSprites);
}

void DailyBonusRowView::SetAdmobData(std::int64_t admobBonus, bool isAdAvailable, LayoutOption activeLayout) {
    collectAdmobButtonText->SetText(Util::ChipFormat(admobBonus));
    ShowButton(ClaimAfterVideo, true);
    claimButtons.at(ClaimAfterVideo)->SetInteractable(isAdAvailable);
    ShowButton(Claim, activeLayout == LayoutOption::Default);
    ShowButton(ClaimOnRight, activeLayout == LayoutOption::ClaimOnRight);
    loadingPanel->SetActive(!isAdAvailable);
}

void DailyBonusRowView::OnButtonPressed(int number) {
    if (!_listener) return;
    if (number == Claim || number == ClaimOnRight) _listener->OnClaim();
    else if (number == ClaimAfterVideo) _listener->OnWatchAndClaim();
}

}    // namespace Tessaro
