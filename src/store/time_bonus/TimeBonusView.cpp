/*
 * Draws the chest with its countdown and its list of stages, and hands a tap on to the listener
 * once the chest can be claimed. Initialize has to come first, since it sets the model that ticks
 * and stage changes read, and fills the rows. Ticks then move the time on until OpenChest makes
 * the chest claimable. PassNextPhase lets the chips fly and closes the chest again for the next
 * stage.
 */
#include "store/time_bonus/TimeBonusView.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"
#include "store/models/TimeBonusModel.h"

namespace Tessaro {

using engine::Vec3;

void TimeBonusView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Value("openedChestIcon", openedChestIcon);
    fields.Value("closedChestIcon", closedChestIcon);
    fields.Link("chestRemainingTime", chestRemainingTime);
    fields.Link("chestRemainingLine", chestRemainingLine);
    fields.Link("mainChestIcon", mainChestIcon);
    fields.Link("chestListArea", chestListArea);
    fields.Links("timeBonusItemList", timeBonusItemList);
    fields.Link("chestRect", chestRect);
    fields.Value("openedChestSize", openedChestSize);
    fields.Value("closedChestSize", closedChestSize);
    fields.Link("invitation", invitation);
    fields.Link("particleObject", particleObject);
    fields.Link("childParticleObject", childParticleObject);
    fields.Operation("OnClick", this, &TimeBonusView::OnClick);
    fields.Operation("OnClickOutside", this, &TimeBonusView::CloseList);
}

void TimeBonusView::Initialize(std::shared_ptr<TimeBonusModel> model, Vec3 endPosition,
                               engine::Ref<ITimeBonusListener> listener) {
    _timeBonusModel = std::move(model);
    _endPosition = endPosition;
    _timeBonusListener = std::move(listener);
    PrepareTimeBonusItems(_timeBonusModel->CurrentStage);
}

// At stage 2, rows 0 and 1 are claimed, row 2 ticks on from PassedTime, and the later ones wait
// with 0 seconds passed. Without a stage every row counts as claimed.
void TimeBonusView::PrepareTimeBonusItems(int stage) {
    TimeBonusModel& model = *_timeBonusModel;
    SetOpen(false);
    model.CurrentStage = stage;
    // at() throws if the list has fewer rows than the model has times.
    for (int i = 0; i < std::ssize(model.TimeList()); ++i)
        timeBonusItemList.at(i)->Initialize(
            model.PrizeList()[i], i < stage || !model.HasStage(), i == stage, model.TimeList()[i],
            [this] { OnClick(); }, i == stage ? model.PassedTime : 0);
    if (model.HasStage()) {
        _currentTotalTime = model.StageTime();
        ShowTime(_currentTotalTime - model.PassedTime);
    } else {
        chestRemainingTime->SetKey("time_chest_finished");
        chestRemainingLine->SetFill(1);
    }
}

void TimeBonusView::Tick(int remainingSeconds) {
    // The row is looked up below without a bounds check, so nothing may get there without a
    // current stage.
    if (!_timeBonusModel->HasStage()) return;
    _timeBonusModel->RemainingTime = remainingSeconds;
    ShowTime(remainingSeconds);
    timeBonusItemList[_timeBonusModel->CurrentStage]->Tick(remainingSeconds);
}

// With 300 seconds in total and 75 remaining, the line is filled to (300 - 75) / 300 = 0.75.
// _currentTotalTime has to be set before and must not be 0.
void TimeBonusView::ShowTime(std::int64_t remainingSeconds) {
    chestRemainingTime->SetText(Util::FormatDate(remainingSeconds));
    chestRemainingLine->SetFill(static_cast<float>(_currentTotalTime - remainingSeconds) /
                                static_cast<float>(_currentTotalTime));
}

void TimeBonusView::OpenChest() {
    if (!_timeBonusModel->HasStage()) return;
    SetOpen(true);
    timeBonusItemList[_timeBonusModel->CurrentStage]->OpenChest();
    chestRemainingTime->SetKey("collect");
}

void TimeBonusView::SetOpen(bool isOpen) {
    _canClaim = isOpen;
    mainChestIcon->SetSprite(isOpen ? openedChestIcon : closedChestIcon);
    chestRect->SetSize(isOpen ? openedChestSize : closedChestSize);
    invitation->SetActive(isOpen);
}

// The rows' taps end here too, as each row is given this method as its callback.
void TimeBonusView::OnClick() {
    if (!_canClaim) chestListArea->SetActive(!chestListArea->IsActive());
    else if (_timeBonusListener) _timeBonusListener->OnClick();
}

// Tells the caller whether there was an open list to close.
bool TimeBonusView::CloseList() {
    const bool wasOpen = chestListArea->IsActive();
    chestListArea->SetActive(false);
    return wasOpen;
}

void TimeBonusView::PassNextPhase(std::int64_t, int nextStage) {
    // The target may have moved since Initialize. Without a listener the last known position stays
    // in use.
    if (_timeBonusListener) _endPosition = _timeBonusListener->GetTargetPosition();
    FlyChips();
    // Has to come before the refill, which would otherwise start the new stage with the old
    // stage's seconds.
    _timeBonusModel->PassedTime = 0;
    PrepareTimeBonusItems(nextStage);
}

void TimeBonusView::FlyChips() {
    constexpr float seconds = 1;
    engine::Node& chips = particleObject->GetNode();
    chips.SetActive(true);
    childParticleObject->GetNode().SetActive(true);
    particleObject->Play();
    childParticleObject->Play();
    // The two easings bend the path: after half a second y has gone half of its way, but x just an
    // eighth. The pause waits out the rest of the effect, so 1.5 seconds for a duration of 2.5,
    // and none for a duration below one second.
    _flight = engine::Sequence()
                  .Append(MoveTo(chips, &Vec3::x, _endPosition.x, seconds).With(engine::Easing::InCubic))
                  .Join(MoveTo(chips, &Vec3::y, _endPosition.y, seconds).With(engine::Easing::Linear))
                  .Call([this] { particleObject->Stop(); })
                  .Pause(std::max(particleObject->Duration() - seconds, 0.f))
                  .OnDone([this] { OnFlightEnded(); })
                  .Start();
}

void TimeBonusView::OnFlightEnded() {
    engine::Node& chips = particleObject->GetNode();
    chips.SetActive(false);    // which ends both effects
    // The next flight starts from wherever the node is, so it must be back at its origin.
    chips.SetLocalPosition({});
    if (_timeBonusListener) _timeBonusListener->OnFinishAnimation();
}

}    // namespace Tessaro
