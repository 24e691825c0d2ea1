#include "store/daily_bonus/DailyBonusCell.h"

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void DailyBonusCell::Describe(engine::Fields& fields) {
    fields.Link("dayText", dayText);
    fields.Link("rewardText", rewardText);
    fields.Link("tickObject", tickObject);
    fields.Link("glowObject", glowObject);
    fields.Link("chipImage", chipImage);
    fields.Link("bgImage", bgImage);
    fields.Value("chipIconSprites", chipIconSprites);
    fields.Value("collectedBg", collectedBg);
    fields.Value("notCollectedBg", notCollectedBg);
    fields.Value("readyToCollectedBg", readyToCollectedBg);
    fields.Link("animator", animator);
    fields.Link("button", button);
    fields.Operation("OnAnimationCompleted", this, &DailyBonusCell::OnAnimationCompleted);
}

void DailyBonusCell::Fill(int cellDay, int currentDay, std::optional<std::int64_t> reward) {
    const bool isPast = cellDay < currentDay, isToday = cellDay == currentDay;
    _cellState = isPast ? CellState::Collected : isToday ? CellState::ReadyToCollect : CellState::NotAvailable;
    dayText->SetText(engine::Format("{0} {1}", Util::Localized("fortune_wheel_day"), cellDay));
    rewardText->SetText(std::to_string(reward.value_or(0)));
    rewardText->GetNode().Parent()->SetActive(reward.has_value());
    chipImage->SetSprite(chipIconSprites.at(cellDay - 1));
    bgImage->SetSprite(isPast ? collectedBg : isToday ? readyToCollectedBg : notCollectedBg);
    tickObject->SetActive(isPast);
    button->SetInteractable(isToday);
}

void DailyBonusCell::InitAnimations(engine::Ref<DailyBonusCell> prevCell) {
    if (_cellState == CellState::NotAvailable) OnAnimationCompleted();    // the next days must not wait for it
    else StartRoutine(AnimateAfter(std::move(prevCell)));
}

engine::Routine DailyBonusCell::AnimateAfter(engine::Ref<DailyBonusCell> prevCell) {
    while (prevCell && !prevCell->IsAnimationCompleted()) co_await engine::NextFrame{};
    Animate();
}

void DailyBonusCell::Animate() {
    animator->Rebind();
    animator->SetFlag("IsCollected", _cellState == CellState::Collected);
    glowObject->SetActive(_cellState == CellState::ReadyToCollect);
    animator->SetFlag("IsReadyToCollect", _cellState == CellState::ReadyToCollect);
}

void DailyBonusCell::CompleteClaimed() {
    if (_cellState != CellState::ReadyToCollect) return;
    _cellState = CellState::Collected;
    bgImage->SetSprite(collectedBg);
    tickObject->SetActive(true);
    Animate();
}

}    // namespace Tessaro
