#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct ITapJoyTrackHandler;
enum class PlacementType { None = -1, DiamondOfferWall = 0, ChipsOfferWall = 1 };
enum class TapjoyPromoCurrencyType { Chip = 0, Diamond = 1 };

// Walls of offers that pay chips or diamonds. The game's server says whether they are open.
struct ITapJoyService : IDisposable {
    engine::Event<> OnConnectionSuccess, OnConnectionFailed;
    engine::Event<bool> OnTapJoyServiceStatus;    // whether a wall is open

    virtual bool IsConnected() const = 0;
    virtual bool IsTapJoyObjectInitialized() const = 0;    // its object in the scene is active
    virtual void SetIsTapJoyObjectInitialized(bool value) = 0;
    virtual bool IsChipOfferActive() const = 0;
    virtual bool IsDiamondOfferActive() const = 0;
    virtual ITapJoyTrackHandler& TrackHandler() = 0;
    virtual TapjoyPromoCurrencyType PromoCurrencyType() const = 0;
    virtual int Multiplier() const = 0;
    virtual bool HasPromoOpenedInThisLoginSession() const = 0;
    virtual void SetHasPromoOpenedInThisLoginSession(bool value) = 0;
    virtual void Connect() = 0;
    virtual void OnTapJoyObjectCreated() = 0;    // connecting may start
    virtual void ShowContent(PlacementType placementType, std::function<void(bool shown, int statusCode)> onContentShown,
                             std::function<void()> onContentDismissed) = 0;
    virtual void AddRewards(std::int64_t totalChip, std::int64_t totalDiamond) = 0;
    virtual void SetOpenStatus(bool isChipOpen, bool isDiamondOpen) = 0;
    virtual void Reset() = 0;
};

}  // namespace Tessaro
