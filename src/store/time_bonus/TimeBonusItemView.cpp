/*
 * Shows one stage of the bonus chest as disabled, ticking, claimable or claimed. Initialize and
 * OpenChest set the state and let Prepare redraw the whole item from it. Tick moves the timer and
 * its text alone, without looking at the state.
 */
#include "store/time_bonus/TimeBonusItemView.h"

#include "engine/scene/fields.h"
#include "shell/utils/LiveText.h"
#include "shell/utils/Util.h"

namespace Tessaro {

using enum TimeBonusItemView::TimeBonusState;

void TimeBonusItemView::Describe(engine::Fields& fields) {
    fields.Value("openChest", openChest);
    fields.Value("closedChest", closedChest);
    fields.Value("disabledChest", disabledChest);
    fields.Link("remainingTimeText", remainingTimeText);
    fields.Link("prizeText", prizeText);
    fields.Link("wonText", wonText);
    fields.Link("completedTimeText", completedTimeText);
    fields.Link("timer", timer);
    fields.Link("chestImage", chestImage);
    fields.Link("currentMark", currentMark);
    fields.Operation("OnClick", this, &TimeBonusItemView::OnClick);
}

void TimeBonusItemView::Initialize(int chipPrize, bool isClaimed, bool isTicking, int totalTime,
                                   std::function<void()> onClick, std::int64_t passedTime) {
    // A claimed stage stays claimed even if isTicking is also set.
    _timeBonusState = isClaimed ? Claimed : isTicking ? Ticking : Disabled;
    _totalTime = totalTime;
    _passedTime = passedTime;
    _chipPrize = std::to_string(chipPrize);
    _onClick = std::move(onClick);
    Prepare();
}

void TimeBonusItemView::OpenChest() {
    // With no time passed, Prepare writes the full time beside the open chest.
    _passedTime = 0;
    _timeBonusState = CanClaim;
    Prepare();
}

void TimeBonusItemView::Tick(int remainingSeconds) {
    // The fill is the share still left: 150 of 600 seconds gives 0.25. The total is the divisor
    // and must not be zero.
    timer->SetFill(static_cast<float>(remainingSeconds) / static_cast<float>(_totalTime));
    remainingTimeText->SetText(Util::FormatDate(remainingSeconds));
}

void TimeBonusItemView::OnClick() {
    // A copy is called, so the handler may replace _onClick through Initialize while it runs.
    if (const auto onClick = _onClick) onClick();
}

void TimeBonusItemView::Prepare() {
    const TimeBonusState state = _timeBonusState;
    const bool isOpen = state == CanClaim || state == Claimed;
    wonText->GetNode().SetActive(isOpen);
    prizeText->GetNode().SetActive(!isOpen);
    completedTimeText->GetNode().SetActive(state == Claimed);
    remainingTimeText->GetNode().SetActive(state != Claimed);
    currentMark->SetActive(state == Ticking || state == CanClaim);

    Tick(static_cast<int>(_totalTime - _passedTime));
    // Must follow Tick, which fills the timer in any state.
    if (state != Ticking) timer->SetFill(0);
    chestImage->SetSprite(isOpen ? openChest : state == Ticking ? closedChest : disabledChest);
    // While ticking, the live text keeps its own copy of the prize and doesn't refer to this item.
    if (isOpen) wonText->SetKey(state == Claimed ? "time_chest_won" : "collect");
    else if (state == Ticking)
        SetLiveText(*prizeText, [prize = _chipPrize] { return prize + " " + Util::Localized("time_chest_chip"); });
    else prizeText->SetKey("time_chest_detail");
}

}    // namespace Tessaro
