#include "store/daily_bonus/DailyBonusDayView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void DailyBonusDayView::Describe(engine::Fields& fields) {
    fields.Link("bonusAmount", bonusAmount);
    fields.Link("bonusDay", bonusDay);
    fields.Link("dayGoldImage", dayGoldImage);
    fields.Link("dayBackground", dayBackground);
    fields.Link("collectedImage", collectedImage);
    fields.Link("activeDayLight", activeDayLight);
}

void DailyBonusDayView::Fill(const Day& day, const Sprites& daySprites, const Sprites& dayBackgroundSprites) {
    constexpr engine::Color selectedAmountColor{184 / 255.f, 88 / 255.f, 2 / 255.f, 0.8f},
        unselectedAmountColor{1, 1, 1, 0.8f};
    constexpr float todaysScale = 1.05f, secondsPerTurn = 15;
    const bool isToday = day.Number == day.Today;
    const int pair = day.Number == 1 ? 0 : day.Number == 5 ? 2 : 1;
    const float scale = isToday ? todaysScale : 1;
    bonusAmount->SetText(Util::ChipFormat(day.Amount));
    bonusDay->SetText(Util::Localized("daily_day", day.Number));
    bonusDay->SetColor(isToday ? selectedAmountColor : unselectedAmountColor);
    dayGoldImage->SetSprite(daySprites.at(day.Number - 1));
    dayBackground->SetSprite(dayBackgroundSprites.at(2 * pair + (isToday ? 1 : 0)));
    collectedImage->SetActive(day.Number < day.Today);
    activeDayLight->SetActive(isToday);
    GetNode().SetLocalScale({scale, scale, 1});
    _turning = {};
    if (!isToday) return;
    GetNode().MoveLast();
    _turning = engine::TurnTo(*activeDayLight, {0, 0, -360}, secondsPerTurn, /*shortestWay=*/false)
                   .With(engine::Easing::Linear)
                   .Loops(engine::Motion::Endless)
                   .Start();
}

}    // namespace Tessaro
