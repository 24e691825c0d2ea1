/*
 * Runs one wheel from its offer to the prize. FillView leaves the button ready to buy,
 * FillClaimableView leaves it ready to spin. A spin turns the disc to the winning slot, and
 * OnRewardReady then lets the button collect. _state decides what a press does, and both fill
 * methods set it after Fill, whose reset puts it to None. Each animation has its own tween member,
 * so that ResetObject can end them all before the wheel is filled again or when it is hidden.
 */
#include "store/wheel/BaseWheelView.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "engine/scene/node.h"
#include "shell/utils/TextIcons.h"
#include "shell/utils/Util.h"

namespace Tessaro {
namespace {

constexpr char SlotStringFormat[] = " <sprite=\"icons\" index={0}>";
constexpr float SinglePrizeSeconds = 0.5f, DoublePrizeSeconds = 1.2f;

// Animates a value from `from` to `to`, whatever is shown at the start.
template <class T>
engine::Motion RunThrough(engine::Node& owner, T from, T to, float seconds, std::function<void(T)> show) {
    return engine::Move<T>(&owner, [from] { return from; }, std::move(show), to, seconds);
}

}    // namespace

void BaseWheelView::Describe(engine::Fields& fields) {
    ScrollableView::Describe(fields);
    fields.Links("rewardTexts", rewardTexts);
    fields.Links("rewardIcons", rewardIcons);
    fields.Links("lights", lights);
    fields.Link("spinButton", spinButton);
    fields.Link("spinButtonText", spinButtonText);
    fields.Link("glowImage", glowImage);
    fields.Link("uiShiny", uiShiny);
    fields.Link("maskGroup", maskGroup);
    fields.Link("wheelCenter", wheelCenter);
    fields.Link("activeCellShine", activeCellShine);
    fields.Link("indicator", indicator);
    fields.Link("prizeMultiplierHolder", prizeMultiplierHolder);
    fields.Link("textSizes", textSizes);
    fields.Operation("OnMiddleButtonClicked", this, &BaseWheelView::OnMiddleButtonClicked);
}

// --- filling

void BaseWheelView::FillView(const Slots& slots, WheelOffer offer) {
    _offer = std::move(offer);
    // The parameter has been moved from, so the values are read from _offer.
    Fill(slots, _offer.IsDoublePrized, _offer.ButtonTitle);
    _state = WheelState::Purchase;
}

void BaseWheelView::FillClaimableView(const Slots& slots, const ClaimableWheel& claimableWheel, bool isDoublePrized,
                                      SpinCallbacks callbacks) {
    _claimable = claimableWheel;
    _callbacks = std::move(callbacks);
    Fill(slots, isDoublePrized, Util::Localized("fortune_wheel_spin"));
    _state = WheelState::SpinAvailable;
}

// The reset comes first, as it also empties the button's text and would wipe out the new title.
// All cells are cleared because the slots may not cover each of them. Prizes appear undoubled even
// on a doubled wheel, where the badge stands for the doubling until CountUp.
void BaseWheelView::Fill(const Slots& slots, bool isDoublePrized, const std::string& buttonTitle) {
    ResetObject();
    _slotData = slots;
    _isDoublePrized = isDoublePrized;
    prizeMultiplierHolder->GetNode().SetActive(isDoublePrized);
    for (const auto* texts : {&rewardTexts, &rewardIcons})
        for (const auto& text : *texts) text->SetText("");
    for (const WheelSlotData& slot : slots) ShowPrize(slot, /*isDoubled=*/false);
    spinButtonText->SetText(buttonTitle);
    textSizes->SyncManually();
    StartWaitingPulse();
}

void BaseWheelView::ShowPrize(const WheelSlotData& slot, bool isDoubled) {
    // A slot needs both a text and an icon: with 12 texts and 10 icons, index 10 is skipped.
    if (slot.Index < 0 || slot.Index >= std::min(std::ssize(rewardTexts), std::ssize(rewardIcons))) return;
    const int chipIcon = isDoubled ? TextIcons::TwoChips : TextIcons::Chip;
    const int diamondIcon = isDoubled ? TextIcons::TwoDiamonds : TextIcons::Diamond;
    if (isDoubled) rewardTexts[slot.Index]->SetAutomaticSize(true);    // the text may be longer now
    rewardTexts[slot.Index]->SetText(Util::ChipFormat(slot.PrizeAmount));
    rewardIcons[slot.Index]->SetText(
        engine::Format(SlotStringFormat, slot.PrizeType == PrizeType::Chip ? chipIcon : diamondIcon));
}

void BaseWheelView::OnDisabled() {
    // In None nothing has been filled since the last reset, so there is nothing to end.
    if (_state != WheelState::None) ResetObject();
}

void BaseWheelView::ResetObject() {
    _state = WheelState::None;
    // These end before the values below are put back, since a running tween would overwrite them
    // at its next step. _pulse is left to StopWaitingPulse.
    for (auto* tween : {&_turning, &_doubling, &_counting, &_rewardLoop, &_lightLoop}) *tween = {};
    StopWaitingPulse();
    maskGroup->SetOpacity(0);
    spinButtonText->SetText("");
    spinButton->SetInteractable(true);
    wheelCenter->SetLocalAngles({});
    indicator->SetLocalAngles({});
    for (const auto& light : lights) light->SetAlpha(1);
    // Before its first flight the badge is still in its place, and there is nothing to restore.
    if (_badgePosition) prizeMultiplierHolder->SetAnchoredPosition(*_badgePosition);
    prizeMultiplierHolder->GetNode().SetLocalScale({1, 1, 1});
}

// The callbacks are copied: they may fill this wheel anew.
void BaseWheelView::OnMiddleButtonClicked() {
    // Spinning and None match no branch, so a press does nothing then.
    if (_state == WheelState::Purchase) {
        if (const auto onPurchase = _offer.OnPurchase) onPurchase(Type(), _offer.Segment);
    } else if (_state == WheelState::SpinAvailable) {
        if (const auto onSpin = _callbacks.OnSpin) onSpin(_claimable.Type, _claimable.Segment);
        // _claimable is read after the callback, so a refill inside the callback decides where the
        // wheel stops.
        StartSpinning(_claimable.WinningIndex);
    } else if (_state == WheelState::Claim) {
        if (const auto onClaim = _callbacks.OnClaim) onClaim(_claimable.Id, _isDoublePrized);
    }
}

// --- waiting

void BaseWheelView::StartWaitingPulse() {
    constexpr float seconds = 0.9f, third = seconds / 3;
    constexpr float brightShine = 0.85f, dimShine = 0.3f, swollen = 1.1f;
    engine::Node &button = spinButton->GetNode(), &glow = glowImage->GetNode();
    // One round takes 1.8 seconds. In the first 0.3 the glow fades out and the button swells to
    // 1.1; by 0.9 the button is back to its size and the shine has dimmed from 0.85 to 0.3; from
    // 0.9 to 1.8 the glow returns.
    _pulse = engine::Sequence()
                 .Append(FadeTo(glow, 0, third))
                 .Join(RunThrough<float>(button, brightShine, dimShine, seconds,
                                         [this](float factor) { uiShiny->SetAlpha(factor); }))
                 .Join(ScaleTo(button, {swollen, swollen, 1}, third))
                 .Insert(third, ScaleTo(button, {1, 1, 1}, 2 * third))
                 .Insert(seconds, FadeTo(glow, 1, seconds))
                 .Loops(engine::Motion::Endless)
                 .Start();
}

// The pulse can be cut off anywhere in its round, so scale, glow and shine are put back by hand.
void BaseWheelView::StopWaitingPulse() {
    _pulse = {};
    spinButton->GetNode().SetLocalScale({1, 1, 1});
    glowImage->SetAlpha(1);
    uiShiny->SetAlpha(0);
}

// --- spinning

void BaseWheelView::StartSpinning(int winningIndex) {
    StopWaitingPulse();
    _state = WheelState::Spinning;
    spinButtonText->SetText("");
    // OnRewardReady unlocks the button, or DoublePrize when its badge has landed. ResetObject does
    // so for a spin that is cut off.
    spinButton->SetInteractable(false);
    // Must be set before the sequence is built, which asks it for the final angle.
    _spin = WheelSpin(winningIndex);
    const auto speedUp = [this](float angle) { TurnDisc(angle, _spin.SpeedUpTo(angle)); };
    const auto slowDown = [this](float angle) { TurnDisc(angle, _spin.SlowDownTo(angle)); };
    // The second part begins at the angle where the first one ends, so the disc doesn't jump
    // between speeding up and slowing down.
    _turning = engine::Sequence()
                   .Append(RunThrough<float>(GetNode(), 0, WheelSpin::TopSpeedAngle, WheelSpin::SpeedUpSeconds, speedUp)
                               .With(engine::Easing::InSine))
                   .Append(RunThrough<float>(GetNode(), WheelSpin::TopSpeedAngle, _spin.FinalAngle(),
                                             WheelSpin::SlowDownSeconds, slowDown)
                               .With(engine::Easing::OutCubic))
                   .OnDone([this] { OnRewardReady(); })
                   .Start();
}

// The lights come on one by one in even turns, and go off in odd ones.
void BaseWheelView::TurnDisc(float angle, WheelSpin::Pointer pointer) {
    constexpr int fullTurn = 360, lightAngle = 15;
    wheelCenter->SetLocalAngles({0, 0, angle});
    indicator->SetLocalAngles({0, 0, pointer.Tilt});
    if (pointer.Ticks && _callbacks.OnTickAudio) _callbacks.OnTickAudio();
    const int degrees = static_cast<int>(angle);
    // With 24 lights, an angle of 400 gives 400 % 360 = 40 and 40 / 15 = 2, so light 23 - 2 = 21,
    // which goes off as turn 1 is odd. With fewer lights the index stops at 0. The angle must not
    // be negative, or the index can pass the last light and at() throws.
    const int light = std::max(0, static_cast<int>(lights.size()) - 1 - degrees % fullTurn / lightAngle);
    lights.at(light)->SetAlpha(degrees / fullTurn % 2 == 0 ? 1 : 0);
}

// --- the prize

void BaseWheelView::OnRewardReady() {
    _state = WheelState::Claim;
    spinButtonText->SetText(Util::Localized("fortune_wheel_button_collect"));
    maskGroup->SetOpacity(1);
    StartLightLoop();
    // A doubled prize keeps the button locked until the badge has arrived, and DoublePrize starts
    // the reward loop itself.
    if (_isDoublePrized) return DoublePrize();
    spinButton->SetInteractable(true);
    StartRewardLoop(SinglePrizeSeconds, 0);
}

// The badge flies into the wheel, and then the prize counts up.
void BaseWheelView::DoublePrize() {
    engine::Node& badge = prizeMultiplierHolder->GetNode();
    if (!_badgePosition) _badgePosition = prizeMultiplierHolder->AnchoredPosition();
    _doubling = engine::Sequence()
                    .Append(MoveAnchored(badge, {0, 0}, DoublePrizeSeconds).With(engine::Easing::InQuad))
                    .Join(ScaleTo(badge, {0, 0, 1}, DoublePrizeSeconds))
                    .OnDone([this] {
                        spinButton->SetInteractable(true);
                        // The winning index is compared with the slots' own Index, not with their
                        // position in the list. If no slot has it, nothing counts up, but the
                        // button still collects.
                        const auto prize = std::ranges::find(_slotData, _claimable.WinningIndex, &WheelSlotData::Index);
                        if (prize != _slotData.end()) CountUp(*prize);
                    })
                    .Start();
    // The delay of 2.4 seconds covers the flight and the counting, 1.2 seconds each, so the loop
    // starts when the final amount is shown.
    StartRewardLoop(DoublePrizeSeconds, 2 * DoublePrizeSeconds);
}

void BaseWheelView::CountUp(WheelSlotData prize) {
    // A prize of 500 counts from 500 to 1000. The cap at half of the largest value keeps 2 *
    // single from overflowing, and a negative amount becomes 0.
    const std::int64_t single =
        std::clamp<std::int64_t>(prize.PrizeAmount, 0, std::numeric_limits<std::int64_t>::max() / 2);
    // The tween outlives this call, so the lambda keeps its own copy of the prize.
    const auto show = [this, prize](std::int64_t amount) {
        ShowPrize({prize.Index, amount, prize.PrizeType}, /*isDoubled=*/true);
    };
    _counting = RunThrough<std::int64_t>(GetNode(), single, 2 * single, DoublePrizeSeconds, show)
                    .With(engine::Easing::InSine)
                    .Start();
}

// A round takes twice the given seconds, so 1 second for a single prize and 2.4 for a doubled one.
// The glow goes out while the shine moves to 200, and comes back while it returns to -50.
void BaseWheelView::StartRewardLoop(float seconds, float after) {
    constexpr float shineTop = 200, shineBottom = -50;
    engine::Node& glow = glowImage->GetNode();
    _rewardLoop = engine::Sequence()
                      .Append(FadeTo(glow, 0, seconds))
                      .Join(MoveAnchored(*activeCellShine, &engine::Vec2::y, shineTop, seconds))
                      .Append(FadeTo(glow, 1, seconds))
                      .Join(MoveAnchored(*activeCellShine, &engine::Vec2::y, shineBottom, seconds))
                      .Loops(engine::Motion::Endless)
                      .After(after)
                      .Start();
}

void BaseWheelView::StartLightLoop() {
    constexpr float seconds = 0.3f;
    // The first call sets every light, so nothing remains of the pattern that the turning disc
    // left. After that the odd and the even lights alternate every 0.3 seconds.
    _lightLoop = engine::Sequence()
                     .Call([this] { LightEverySecond(1); })
                     .Pause(seconds)
                     .Call([this] { LightEverySecond(0); })
                     .Pause(seconds)
                     .Loops(engine::Motion::Endless)
                     .Start();
}

// first must be 0 for the even lights or 1 for the odd ones; with a larger number all would go
// dark.
void BaseWheelView::LightEverySecond(std::size_t first) {
    for (std::size_t i = 0; i < lights.size(); ++i) lights[i]->SetAlpha(i % 2 == first ? 1 : 0);
}

}    // namespace Tessaro
