/*
 * Reports what the player does with the wheels as analytics events. The public methods fill in
 * what is particular to a step, SendInFunnel adds what ties the steps of one purchase together,
 * and Send adds the common fields and passes the event on. BeginFunnel has to come before the
 * funnel's events, because the funnel id is empty until then.
 */
#include "store/wheel/FortuneWheelTracker.h"

#include <utility>

#include "analytics/game/ITrackService.h"
#include "engine/base/bytes.h"
#include "engine/base/format.h"
#include "engine/base/guid.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "store/models/ProductsData.h"
#include "store/wheel/IFortuneWheelService.h"
#include "store/wheel/WheelOffers.h"

namespace Tessaro {
namespace {

// A guid's 16 bytes give 24 base64 characters, two of them padding. Without '=', '+' and '/' at
// most 22 letters and digits remain, so the length can vary.
std::string NewWheelFunnelId() {
    const engine::Guid guid = engine::Guid::Random();
    std::string id = engine::ToBase64(engine::Bytes(guid.bytes.begin(), guid.bytes.end()));
    std::erase_if(id, [](char letter) { return letter == '+' || letter == '/' || letter == '='; });
    return id;
}

std::string WheelFamily(const Wheel& wheel) {
    return engine::Format("{0}:{1}", wheel.Type == WheelType::Free ? "free" : "super", wheel.Segment);
}

// Slot 3 with 500 chips gives "3:chip:500"; a prize that isn't chips is written as "diamond".
// WinningIndex must lie within the slots: this runs before Send, whose catch doesn't cover it.
std::string WheelPrizeText(const Wheel& wheel, const ClaimableWheel& spin) {
    const WheelSlotData& slot = wheel.Slots.at(spin.WinningIndex);
    return engine::Format("{0}:{1}:{2}", spin.WinningIndex, slot.PrizeType == PrizeType::Chip ? "chip" : "diamond",
                          slot.PrizeAmount);
}

}    // namespace

FortuneWheelTracker::FortuneWheelTracker(IServiceLocator& locator)
    : _service(locator.Require<IFortuneWheelService>())
    , _trackService(locator.Require<ITrackService>())
    , _userModel(locator.Require<UserModel>())
    , _productsData(locator.Require<ProductsData>())
    , _prefs(locator.Require<IPrefs>()) {}

// The user id is part of the key, so users who share a device keep separate funnels.
std::string FortuneWheelTracker::FunnelKey() const {
    return engine::Format(Constants::UserSpecificPrefKey::FortuneWheelFunnelKey, _userModel->UserId);
}

void FortuneWheelTracker::BeginFunnel() {
    _funnelId = NewWheelFunnelId();
    // The stored id is taken up only while a spin waits, and the new one stays if none was stored.
    // Nothing is saved here; that takes StoreFunnel.
    if (_service->HasNewSpin()) _funnelId = _prefs->GetString(FunnelKey()).value_or(_funnelId);
}

void FortuneWheelTracker::StoreFunnel() const { _prefs->SetString(FunnelKey(), _funnelId); }
void FortuneWheelTracker::ForgetStoredFunnel() const { _prefs->DeleteKey(FunnelKey()); }

void FortuneWheelTracker::ButtonPressed(WheelType type) const {
    // Sent without the funnel, so Attribute holds the campaign alone. A free wheel in segment 4
    // gives "1:4", another type "0:-1".
    Send({.Kingdom = "lobby_open",
          .Phylum = type == WheelType::Free ? "1:" + std::to_string(_service->GetUserSegment(type)) : "0:-1",
          .Attribute = _service->GetCampaignId()});
}

void FortuneWheelTracker::ListShown(const Wheel& wheel) const {
    SendInFunnel({.Kingdom = "see", .Phylum = ListPhylum(wheel), .Class = "open", .Family = WheelFamily(wheel)});
}

void FortuneWheelTracker::Swiped(const Wheel& from, const Wheel& to) const {
    SendInFunnel({.Kingdom = "swipe", .Class = WheelFamily(from), .Family = WheelFamily(to)});
    // The wheel swiped to is also reported as seen, as in ListShown, but with "swipe" instead of
    // "open" to tell the two apart.
    SendInFunnel({.Kingdom = "see", .Phylum = ListPhylum(to), .Class = "swipe", .Family = WheelFamily(to)});
}

void FortuneWheelTracker::NotEnoughDiamonds(const Wheel& wheel) const {
    SendInFunnel({.Kingdom = "click",
                  .Phylum = "gem:" + FirstPriceText(wheel),
                  .Class = "not_enough",
                  .Family = WheelFamily(wheel)});
}

void FortuneWheelTracker::Purchased(const Wheel& wheel) const {
    SendInFunnel({.Kingdom = "click", .Phylum = ClaimPhylum(wheel), .Class = "accepted", .Family = WheelFamily(wheel)});
}

void FortuneWheelTracker::ClaimPageShown(const Wheel& wheel, const std::string& source) const {
    SendInFunnel({.Kingdom = "open", .Phylum = ClaimPhylum(wheel), .Class = source, .Family = WheelFamily(wheel)});
}

void FortuneWheelTracker::Spun(const Wheel& wheel, const ClaimableWheel& spin) const {
    SendInFunnel({.Kingdom = "spin",
                  .Phylum = ClaimPhylum(wheel),
                  .Class = WheelPrizeText(wheel, spin),
                  .Family = WheelFamily(wheel)});
}

void FortuneWheelTracker::Claimed(const Wheel& wheel, const ClaimableWheel& spin) const {
    SendInFunnel(
        {.Kingdom = "claim", .Phylum = "accepted", .Class = WheelPrizeText(wheel, spin), .Family = WheelFamily(wheel)});
}

// A free wheel in segment 2 gives "ad:2", whatever its PriceType, as the type is tested first. A
// wheel sold for money whose product isn't found gets no phylum.
AnalyticsEvent::OptionalText FortuneWheelTracker::ListPhylum(const Wheel& wheel) const {
    if (wheel.Type == WheelType::Free) return "ad:" + std::to_string(wheel.Segment);
    if (wheel.PriceType == PriceType::Gem) return "gem:" + FirstPriceText(wheel);
    const auto product = FindWheelProduct(_productsData->WheelProducts, wheel);
    return product ? AnalyticsEvent::OptionalText(product->PriceTaxonomy()) : std::nullopt;
}

AnalyticsEvent::OptionalText FortuneWheelTracker::ClaimPhylum(const Wheel& wheel) const {
    // From the purchase on, a free wheel is "ad:1" in every segment, while the list shows the
    // segment itself.
    return wheel.Type == WheelType::Free ? "ad:1" : ListPhylum(wheel);
}

void FortuneWheelTracker::SendInFunnel(AnalyticsEvent event) const {
    // Funnel "abc", campaign "c1" and a join count of 2 give "abc:c1:2". An Attribute set by the
    // caller would be overwritten.
    event.Attribute = engine::Format("{0}:{1}:{2}", _funnelId, _service->GetCampaignId(), _service->GetUserJoinCount());
    Send(std::move(event));
}

// A failure of the analytics must not stop a purchase or a claim.
void FortuneWheelTracker::Send(AnalyticsEvent event) const try {
    event.Counter = "super_wheel";
    event.Genus = _userModel->Genus();
    // This is the super wheel's segment even when the event is about a free wheel, whose own
    // segment is in the family.
    event.Value = _service->GetUserSegment(WheelType::Super);
    _trackService->Track(event);
} catch (const std::exception& error) { Logger::Error("[FortuneWheelTracker]::Send {0}", error.what()); }

}    // namespace Tessaro
