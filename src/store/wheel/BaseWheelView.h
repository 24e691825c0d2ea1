/*
 * Declares the wheel that the concrete wheels derive from; they supply its type and can extend the
 * spin, its result and the reset. One of the two fill methods has to be called first. From then
 * on, presses of the middle button and the end of the turn move the wheel through its states. Once
 * hidden it is back in None and has to be filled again.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/node.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/ui/ScrollableView.h"
#include "shell/ui/UiButton.h"
#include "shell/utils/TextSizeSynchronizer.h"
#include "store/wheel/IFortuneWheelViews.h"
#include "store/wheel/WheelSpin.h"

namespace Tessaro {

// A claimable wheel goes from SpinAvailable through Spinning to Claim, while a press in Purchase
// leaves the state to the callback.
enum class WheelState { Purchase = 0, SpinAvailable = 1, Spinning = 2, Claim = 3, None = 4 };

// What the button of a wheel that can be bought says and does.
struct WheelOffer {
    std::string ButtonTitle;    // may contain markup
    int Segment = 0;
    bool IsDoublePrized = false;
    WheelAction OnPurchase = {};
};

// One wheel, whose middle button buys, spins or collects. Hiding it ends all that it does.
class BaseWheelView : public ScrollableView {
public:
    using Slots = std::vector<WheelSlotData>;

    void FillView(const Slots& slots, WheelOffer offer);
    void FillClaimableView(const Slots& slots, const ClaimableWheel& claimableWheel, bool isDoublePrized,
                           SpinCallbacks callbacks);
    // An override has to call this one, which sets the state and starts the turn that ends in
    // OnRewardReady.
    virtual void StartSpinning(int winningIndex);
    virtual void OnRewardReady();
    void OnMiddleButtonClicked();
    WheelState State() const { return _state; }

    void Describe(engine::Fields& fields) override;
    void OnDisabled() override;

protected:
    virtual WheelType Type() const = 0;
    // Runs before each fill as well as on hiding, so an override must cope with a wheel that was
    // never filled.
    virtual void ResetObject();

private:
    void Fill(const Slots& slots, bool isDoublePrized, const std::string& buttonTitle);
    void ShowPrize(const WheelSlotData& slot, bool isDoubled);
    void StartWaitingPulse();
    void StopWaitingPulse();
    void TurnDisc(float angle, WheelSpin::Pointer pointer);
    void DoublePrize();
    void CountUp(WheelSlotData prize);
    void StartRewardLoop(float seconds, float after);
    void StartLightLoop();
    void LightEverySecond(std::size_t first);

    std::vector<engine::Ref<engine::Text>> rewardTexts, rewardIcons;    // by the slots' index
    std::vector<engine::Ref<engine::Image>> lights;                     // one for every 15 degrees
    engine::Ref<UiButton> spinButton;
    engine::Ref<engine::Text> spinButtonText;
    engine::Ref<engine::Image> glowImage, uiShiny;
    engine::Ref<engine::Group> maskGroup;
    engine::Ref<engine::Node> wheelCenter, activeCellShine, indicator;
    engine::Ref<engine::Rectangle> prizeMultiplierHolder;
    engine::Ref<TextSizeSynchronizer> textSizes;

    WheelState _state = WheelState::None;
    Slots _slotData;
    bool _isDoublePrized = false;
    WheelOffer _offer;
    ClaimableWheel _claimable;
    SpinCallbacks _callbacks;
    // Replaced at each spin, and read by _turning at every step.
    WheelSpin _spin;
    std::optional<engine::Vec2> _badgePosition;    // at rest; null before the badge's first flight
    // Declared last and so destroyed first, while the members that their callbacks use still
    // exist.
    engine::OwnedTween _pulse, _turning, _doubling, _counting, _rewardLoop, _lightLoop;
};

class FreeWheelView : public BaseWheelView {
    WheelType Type() const override { return WheelType::Free; }
};

}    // namespace Tessaro
