#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "shell/screens/IListenedView.h"
#include "store/models/Wheel.h"

namespace Tessaro {

struct ProductItem;

using WheelAction = std::function<void(WheelType type, int segment)>;

// The wheels that can be bought.
struct WheelListContent {
    std::vector<std::shared_ptr<Wheel>> Wheels;
    std::vector<std::shared_ptr<ProductItem>> WheelProducts = {};
    int InitialIndex = 0;
    Tessaro::PriceType PriceType = Tessaro::PriceType::Gem;    // of the super wheels
    bool IsDoublePrized = false;
    WheelAction OnPurchase = {};
};

// What the page of a bought spin calls. Each may be null.
struct SpinCallbacks {
    std::function<void(std::int64_t claimId, bool isDoublePrize)> OnClaim = {};
    WheelAction OnSpin = {};
    std::function<void()> OnTickAudio = {};
};

struct IFortuneWheelScrollListener {
    virtual ~IFortuneWheelScrollListener() = default;
    virtual void OnClosePressed() = 0;
    virtual void OnSwiped(int startIndex, int endIndex) = 0;    // -1 is none
};

struct IFortuneWheelScrollView : IListenedView<IFortuneWheelScrollListener> {
    virtual int FillAvailableWheels(WheelListContent content) = 0;    // returns the shown index
    virtual void FillClaimableWheel(const ClaimableWheel& claimableWheel, const Wheel& wheelData, bool isDoublePrized,
                                    SpinCallbacks callbacks) = 0;
};

struct IFortuneWheelButtonListener {
    virtual ~IFortuneWheelButtonListener() = default;
    virtual void OnFreeWheelButtonPressed() = 0;
    virtual void OnSuperWheelButtonPressed() = 0;
    virtual void OnSuperWheelTimerFinished() = 0;
};

struct IFortuneWheelButtonView : IListenedView<IFortuneWheelButtonListener> {
    virtual void ShowFreeWheelButton() = 0;
    virtual void ShowSuperWheelButton(std::int64_t remainingSeconds) = 0;
    virtual void HideWheelButtons() = 0;
};

}    // namespace Tessaro
