/*
 * Stands in for the offer wall service and its analytics with a single object. It reports no
 * connection and no active offers, ignores rewards and status changes, and discards tracking.
 * ShowContent is the exception: it does answer, through delayed calls kept in a list.
 */
#pragma once
#include <list>

#include "ads/game/ITapJoyService.h"
#include "engine/motion/tween.h"

namespace Tessaro {

// For platforms without an offer wall: none is ever open.
class DummyTapJoyService : public ITapJoyService, public ITapJoyTrackHandler {
public:
    // Stays false even after Connect.
    bool IsConnected() const override { return false; }
    bool IsTapJoyObjectInitialized() const override { return _isObjectInitialized; }
    void SetIsTapJoyObjectInitialized(bool value) override { _isObjectInitialized = value; }
    bool IsChipOfferActive() const override { return false; }
    bool IsDiamondOfferActive() const override { return false; }
    bool IsTapJoyPopUpAvailable() const { return false; }
    ITapJoyTrackHandler& TrackHandler() override { return *this; }
    TapjoyPromoCurrencyType PromoCurrencyType() const override { return TapjoyPromoCurrencyType::Chip; }
    int Multiplier() const override { return 2; }
    bool HasPromoOpenedInThisLoginSession() const override { return _hasPromoOpened; }
    void SetHasPromoOpenedInThisLoginSession(bool value) override { _hasPromoOpened = value; }

    // Raises neither connection event. While the object flag is true, an OfferWallOpener therefore
    // waits until its timeout; with the flag false it goes straight to ShowContent.
    void Connect() override {}
    void OnTapJoyObjectCreated() override {}
    void ShowContent(PlacementType, ContentShown onContentShown, ContentDismissed onContentDismissed) override;
    void WithdrawContent() override {}
    void AddRewards(std::int64_t, std::int64_t) override {}
    void SetOpenStatus(bool, bool) override {}
    void SetUpPromo(TapjoyPromoCurrencyType, int /*multiplier*/) {}
    void Reset() override {}
    void Dispose() override {}

    void TrackSeenEvent(PlacementType) override {}
    void TrackClickedEvent(PlacementType) override {}
    void TrackCompletedEvent(PlacementType, const Offer&) override {}
    void TrackFailEvent(PlacementType, const Offer&, const std::string&) override {}
    void TrackOpenedEvent(PlacementType, bool) override {}
    void TrackOpeningFailed(PlacementType, const std::string&) override {}

private:
    // Both flags only hand back what their setters stored. The first starts as true, so the object
    // counts as initialized from the beginning.
    bool _isObjectInitialized = true, _hasPromoOpened = false;
    // Owns the delayed answers of ShowContent. Adding to a std::list doesn't move the entries
    // already in it.
    std::list<engine::DelayedCall> _answers;
};

}    // namespace Tessaro
