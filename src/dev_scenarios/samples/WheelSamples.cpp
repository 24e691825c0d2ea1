/*
 * Registers samples of the fortune wheel's list, page and button. SampleWheel makes the wheels for
 * the first two by overwriting the type, price and slots of a dummy wheel, while the button needs
 * only a remaining time.
 */
#include "dev_scenarios/samples/Samples.h"
#include "store/wheel/FortuneWheelButtonView.h"
#include "store/wheel/FortuneWheelScrollView.h"

namespace Tessaro {

static std::shared_ptr<Wheel> SampleWheel(WheelType type, std::int64_t chipsPerUnit, float diamonds) {
    // Prize sizes by slot index, before scaling.
    constexpr int units[Wheel::SlotCount] = {50, 2, 8, 20, 3, 6, 15, 1, 10, 25, 4, 7, 12, 2, 5};
    const auto wheel = Wheel::CreateDummy();
    wheel->Type = type;
    wheel->Prices = {{PriceType::Gem, diamonds}};
    for (WheelSlotData& slot : wheel->Slots) {
        // Picks slots 3, 8 and 13 for diamonds, with 20, 10 and 2 of them.
        const bool isDiamonds = slot.Index % 5 == 3;
        slot.PrizeType = isDiamonds ? PrizeType::Diamond : PrizeType::Chip;
        // Only chips are scaled: slot 0 gives 50 * 500 = 25,000 chips on the free wheel, while
        // slot 3 stays at 20 diamonds.
        slot.PrizeAmount = units[slot.Index] * (isDiamonds ? 1 : chipsPerUnit);
    }
    return wheel;
}

void AddWheelSamples(engine::ViewSamples& samples) {
    samples.Add("FortuneWheel", [](engine::Node& node) {
        // Index 1 opens the list at the first super wheel, the one with 100,000 chips per unit.
        node.Get<FortuneWheelScrollView>()->FillAvailableWheels(
            {.Wheels = {SampleWheel(WheelType::Free, 500, 0), SampleWheel(WheelType::Super, 100'000, 10),
                        SampleWheel(WheelType::Super, 250'000, 25)},
             .InitialIndex = 1,
             .IsDoublePrized = true});
    });
    samples.Add("FortuneWheelPage", [](engine::Node& node) {
        node.Get<FortuneWheelView>()->FillClaimableView(SampleWheel(WheelType::Free, 500, 0)->Slots, {},
                                                        /*isDoublePrized=*/true, {});
    });
    samples.Add("FortuneWheelButton", [](engine::Node& node) {
        // 2 hours, 14 minutes and 36 seconds.
        constexpr int secondsLeft = 8076;
        node.Get<FortuneWheelButtonView>()->ShowSuperWheelButton(secondsLeft);
    });
}

}    // namespace Tessaro
