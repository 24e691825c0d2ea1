#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/enum_names.h"
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/utils/EStoreSection.h"

namespace Tessaro {

enum class TapjoyPromoCurrencyType { Chip = 0, Diamond = 1 };

inline const engine::EnumNames& NamesOf(TapjoyPromoCurrencyType) {
    using enum TapjoyPromoCurrencyType;
    static const auto names = engine::MakeEnumNames<TapjoyPromoCurrencyType>({{Chip, "Chip"}, {Diamond, "Diamond"}});
    return names;
}

struct TapJoyStatusCode {
    static constexpr int Success = 200, NotConnected = 401, ObjectNotInitialized = 402, PlacementNotFound = 404;
};

// The analytics of the offer wall.
struct ITapJoyTrackHandler {
    struct Offer {
        std::string Currency, Amount, TaskInfo;
    };

    virtual ~ITapJoyTrackHandler() = default;
    virtual void TrackSeenEvent(PlacementType placementType) = 0;
    virtual void TrackClickedEvent(PlacementType placementType) = 0;
    virtual void TrackCompletedEvent(PlacementType placementType, const Offer& offer) = 0;
    virtual void TrackFailEvent(PlacementType placementType, const Offer& offer, const std::string& failReason) = 0;
    virtual void TrackOpenedEvent(PlacementType placementType, bool isParentPath) = 0;
    virtual void TrackOpeningFailed(PlacementType placementType, const std::string& failReason) = 0;
};

// Walls of offers that pay chips or diamonds. The game's backend says whether they are open.
// The SDK may never answer a Connect or a ShowContent: screens open a wall through OfferWallOpener, which gives up.
struct ITapJoyService : IDisposable {
    using ContentShown = std::function<void(bool shown, int statusCode)>;
    using ContentDismissed = std::function<void()>;

    engine::Event<> OnConnectionSuccess;          // connected, and the player's id is set
    engine::Event<> OnConnectionFailed;           // once for each Connect
    engine::Event<bool> OnTapJoyServiceStatus;    // whether a wall is open

    virtual bool IsConnected() const = 0;
    virtual bool IsTapJoyObjectInitialized() const = 0;    // the SDK's object in the scene is active
    virtual void SetIsTapJoyObjectInitialized(bool value) = 0;
    virtual bool IsChipOfferActive() const = 0;
    virtual bool IsDiamondOfferActive() const = 0;
    virtual ITapJoyTrackHandler& TrackHandler() = 0;
    virtual TapjoyPromoCurrencyType PromoCurrencyType() const = 0;
    virtual int Multiplier() const = 0;    // of the promotion; 0 without one
    virtual bool HasPromoOpenedInThisLoginSession() const = 0;
    virtual void SetHasPromoOpenedInThisLoginSession(bool value) = 0;

    virtual void Connect() = 0;
    virtual void OnTapJoyObjectCreated() = 0;    // connecting may start
    // The callbacks are kept until the next call, so they must hold their caller weakly.
    virtual void ShowContent(PlacementType placementType, ContentShown onContentShown,
                             ContentDismissed onContentDismissed) = 0;
    virtual void WithdrawContent() = 0;    // nobody waits any more: a wall that comes later isn't shown
    virtual void AddRewards(std::int64_t totalChip, std::int64_t totalDiamond) = 0;
    virtual void SetOpenStatus(bool isChipOpen, bool isDiamondOpen) = 0;
    virtual void Reset() = 0;
};

}    // namespace Tessaro
