#include "store/wheel/FortuneWheelService.h"

#include <algorithm>
#include <utility>

#include "engine/async/pool.h"
#include "engine/base/clock.h"
#include "server_link/models/UserModel.h"
#include "store/billing/IBillingService.h"
#include "store/models/ProductsData.h"
#include "store/wheel/WheelOffers.h"
#include "web_api/events/bonus/FortuneWheelClaimEvent.h"

namespace Tessaro {

FortuneWheelService::FortuneWheelService(IServiceLocator& locator)
    : _serviceLocator(locator)
    , _userModel(locator.Require<UserModel>())
    , _productsData(locator.Require<ProductsData>())
    , _rewardedAdService(locator.Require<IRewardedAdService>())
    , _billing(locator.Require<IBillingService>())
    , _known(locator)
    , _claims(locator)
    , _freeSpin(locator)
    , _superWheel(locator)
    , _onKnown(_known.OnUpdated.Subscribe([this] { OnUserWheelDataUpdated.RaiseGuarded(); }))
    , _onItemPurchased(
          _billing->OnItemPurchased.Subscribe([this](const std::string& productId) { OnItemPurchased(productId); }))
    , _onPaidLate(_freeSpin.OnPaidLate.Subscribe([this] { AskAnew(); })) {}

void FortuneWheelService::Clear() {
    EndTasks();
    _purchase.reset();
    _freeSpin.Clear();
    _superWheel.Clear();
    _refusedSpins.clear();
    _known.Forget();
}

// --- the wheels

int FortuneWheelService::GetUserSegment(WheelType type) const {
    const auto& wheels = _known.OfType(type);
    const auto own =
        std::ranges::find_if(wheels, [&](const auto& each) { return each->HoldsChips(_userModel->Chips); });
    return own == wheels.end() ? 0 : static_cast<int>(own - wheels.begin());
}

std::shared_ptr<Wheel> FortuneWheelService::GetWheel(WheelType type, int segment) const {
    const auto& wheels = _known.OfType(type);
    const auto found = std::ranges::find(wheels, segment, &Wheel::Segment);
    return found == wheels.end() ? nullptr : *found;
}

// Nobody should pay for a wheel that can't say what it costs.
bool FortuneWheelService::HasPrice(const Wheel& wheel) const {
    if (wheel.PriceType != PriceType::InApp) return PriceInDiamonds(wheel) != nullptr;
    const auto product = FindWheelProduct(_productsData->WheelProducts, wheel);
    return product && product->PriceAmount().ToDouble() > 0;
}

// Without a store nobody can ever pay with money.
bool FortuneWheelService::AreSuperWheelsOffered() const {
    const auto isForMoney = [](const auto& wheel) { return wheel->PriceType == PriceType::InApp; };
    return _known.Player().IsSuperWheelActive() &&
           (_billing->IsSupported() || std::ranges::none_of(_known.OfType(WheelType::Super), isForMoney));
}

std::vector<std::shared_ptr<Wheel>> FortuneWheelService::GetAvailableWheels() const {
    const auto &freeWheels = _known.OfType(WheelType::Free), &superWheels = _known.OfType(WheelType::Super);
    std::vector<std::shared_ptr<Wheel>> wheels;
    if (HasFreeSpin() && !_freeSpin.IsClaiming() && !freeWheels.empty()) {
        const auto& own = freeWheels[GetUserSegment(WheelType::Free)];
        std::string funnelId;
        if (own->HoldsChips(_userModel->Chips) && _rewardedAdService->IsRewardedAdAvailable(funnelId))
            wheels.push_back(own);
    }
    if (AreSuperWheelsOffered())
        for (const int place : _known.Player().ActiveWheels)
            if (place >= 0 && place < std::ssize(superWheels) && HasPrice(*superWheels[place]))
                wheels.push_back(superWheels[place]);
    std::erase_if(wheels, [](const auto& wheel) { return !wheel->HasSoundSlots(); });
    return wheels;
}

// A free wheel stays while its next video loads.
bool FortuneWheelService::IsStillThere(const Wheel& wheel) const {
    const auto current = GetWheel(wheel.Type, wheel.Segment);
    return current && *current == wheel &&
           (wheel.Type == WheelType::Free || std::ranges::count(GetAvailableWheels(), current) > 0);
}

const WheelSlotData* FortuneWheelService::PrizeOf(const ClaimableWheel& spin) const {
    const auto wheel = GetWheel(spin.Type, spin.Segment);
    if (!wheel || !wheel->HasSoundSlots() || spin.WinningIndex < 0 || spin.WinningIndex >= std::ssize(wheel->Slots))
        return nullptr;
    return &wheel->Slots[spin.WinningIndex];
}

std::vector<ClaimableWheel> FortuneWheelService::GetClaimableWheels() const {
    auto spins = _known.Player().UnclaimedWheels;
    std::erase_if(spins, [this](const ClaimableWheel& spin) { return !PrizeOf(spin) || _claims.IsUnderWay(spin.Id); });
    std::ranges::stable_partition(spins,
                                  [this](const ClaimableWheel& spin) { return !_refusedSpins.contains(spin.Id); });
    return spins;
}

bool FortuneWheelService::HasNewSpin() const {
    const auto spins = GetClaimableWheels();
    return !spins.empty() && !_refusedSpins.contains(spins.front().Id);
}

bool FortuneWheelService::IsAnyWheelAvailable() const {
    return !GetAvailableWheels().empty() || !GetClaimableWheels().empty();
}

std::int64_t FortuneWheelService::GetRewardValue() const {
    if (_known.Player().UnclaimedWheels.empty()) return 0;
    ClaimableWheel spin = _known.Player().UnclaimedWheels.front();
    spin.Type = WheelType::Free;
    const WheelSlotData* prize = PrizeOf(spin);
    return prize ? prize->PrizeAmount : 0;
}

// --- the player's state

std::int64_t FortuneWheelService::SuperWheelRemainingTime() const {
    constexpr std::int64_t secondsBeforeItIsKnown = 5;
    if (!_known.IsKnown()) return secondsBeforeItIsKnown;
    const engine::TimeSpan left = _known.Player().SuperWheelEndDate - InTurkishTime(engine::clock.UtcNow());
    return left.Ticks() / engine::TimeSpan::TicksPerSecond;
}

std::string FortuneWheelService::GetCampaignId() const {
    return std::to_string(_known.Player().SuperWheelStartDate.Ticks() / engine::TimeSpan::TicksPerSecond);
}

engine::Task<bool> FortuneWheelService::EnsureKnown() {
    if (_known.IsKnown()) co_return true;
    const KnownWheels::Answer answer = co_await _known.Ask();
    co_return !answer.Error;
}

engine::Task<bool> FortuneWheelService::IsFreeWheelAvailable() {
    const bool isKnown = co_await EnsureKnown();
    co_return HasFreeSpin() && isKnown;
}

engine::Task<bool> FortuneWheelService::IsSuperWheelAvailable() {
    const bool isKnown = co_await EnsureKnown();
    co_return AreSuperWheelsOffered() && isKnown;
}

// Purchases that are approved late, or after a restart, come here too. Without the catalogue any of them may be a spin.
void FortuneWheelService::OnItemPurchased(const std::string& productId) {
    using enum PostPurchaseData::PurchaseCurrency;
    const auto bought = _productsData->Find(productId).Type;
    if (bought == Wheel || bought == None) AskAnew();
}

// At the login screen there is no need: the next sign-in asks.
void FortuneWheelService::AskAnew() {
    if (_userModel->IsSignedIn()) engine::ReportIfFails(_known.AskAnew());
}

// --- buying

engine::Task<WheelPurchase> FortuneWheelService::PurchaseWheel(WheelType type, int segment, PriceType priceType) {
    if (_purchase && !_freeSpin.AwaitsVideo())
        return engine::Task<WheelPurchase>::From(Error(ErrorType::Default, "another purchase is being paid"));
    _freeSpin.DropVideo();
    if (const auto replaced = std::exchange(_purchase, std::nullopt)) replaced->SetCancelled();
    const auto task = _purchase.emplace().Task();
    engine::ReportIfFails(Purchase(type, segment, priceType));
    return task;
}

engine::Task<> FortuneWheelService::Purchase(WheelType type, int segment, PriceType priceType) {
    WheelPurchase result = co_await Buy(type, segment, priceType);
    if (const auto source = std::exchange(_purchase, std::nullopt)) source->SetResult(std::move(result));
}

engine::Task<WheelPurchase> FortuneWheelService::Buy(WheelType type, int segment, PriceType priceType) {
    // Who presses again after a payment without an answer wants one spin, not two.
    while (type == WheelType::Super && _superWheel.MayBeUnderWay() && !HasNewSpin())
        co_await engine::Delay(engine::TimeSpan::FromSeconds(1));
    if (type == WheelType::Super || !_known.IsFresh()) {
        const auto offered = GetWheel(type, segment);
        const bool wasDouble = IsDoublePrized();
        const KnownWheels::Answer answer = co_await _known.Ask();
        if (answer.Error) co_return WheelPurchase(*answer.Error);
        if (HasNewSpin()) co_return WheelPurchase(GetClaimableWheels().front());
        if (!offered || !IsStillThere(*offered) || IsDoublePrized() != wasDouble) {
            WheelPurchase refusal(Error(ErrorType::Default, "the wheels have changed"));
            refusal.HasWheelChanged = true;
            co_return refusal;
        }
    }
    const WheelPayment payment = co_await Pay(type, segment, priceType);
    if (payment.Outcome == WheelPaymentOutcome::Unpaid) co_return WheelPurchase(payment.Error);

    // After a lost answer one request tells whether the spin is paid. After a purchase in the store, OnItemPurchased
    // has sent one already.
    constexpr int looksAfterBackendPayment = 3;
    const bool isPaid = payment.Outcome == WheelPaymentOutcome::Paid, isInStore = priceType == PriceType::InApp;
    const auto look = isPaid && isInStore ? _known.Ask() : _known.AskAnew();
    const auto spin = co_await FindPaidSpin(look, isPaid && !isInStore ? looksAfterBackendPayment : 1);
    if (!spin) engine::ReportIfFails(FindLateSpin());
    WheelPurchase result = spin     ? WheelPurchase(*spin)
                           : isPaid ? WheelPurchase(Error(ErrorType::Default, "user data refresh failed"))
                                    : WheelPurchase(payment.Error);
    result.IsPaid = isPaid || spin;
    co_return result;
}

engine::Task<WheelPayment> FortuneWheelService::Pay(WheelType type, int segment, PriceType priceType) {
    const auto refused = [](const char* reason) {
        return engine::Task<WheelPayment>::From(WheelPayment::Refused(reason));
    };
    if (type == WheelType::Free && priceType == PriceType::Ad) {
        const auto& grant = _known.Player().AdData;
        return grant ? _freeSpin.Pay(segment, *grant, shared_from_this()) : refused("no free spin is granted");
    }
    if (type == WheelType::Super && priceType == PriceType::Gem) return _superWheel.PayWithDiamonds(segment);
    if (type == WheelType::Super && priceType == PriceType::InApp) {
        const auto wheel = GetWheel(type, segment);
        return wheel ? _superWheel.PayWithMoney(*wheel) : refused("expected wheel is null");
    }
    return refused("unsupported priceType, wheelType combination");
}

engine::Task<std::optional<ClaimableWheel>> FortuneWheelService::FindPaidSpin(engine::Task<KnownWheels::Answer> look,
                                                                              int looks) {
    KnownWheels::Answer answer = co_await look;
    while (true) {
        if (!answer.Error && HasNewSpin()) co_return GetClaimableWheels().front();
        if (--looks <= 0) co_return std::nullopt;
        answer = co_await _known.Ask();
    }
}

// A slow backend may still be at work on the payment.
engine::Task<> FortuneWheelService::FindLateSpin() {
    constexpr int looks = 7;    // in about six minutes
    GrowingPause pauses(/*firstSeconds=*/4, /*longestSeconds=*/300);
    for (int look = 0; look < looks && !HasNewSpin(); ++look) {
        co_await engine::Delay(pauses.Next());
        co_await _known.AskAnew();
    }
}

// --- the prize

engine::Task<bool> FortuneWheelService::ClaimWheel(std::int64_t wheelId, bool isDouble) {
    const auto spins = GetClaimableWheels();
    const auto spin = std::ranges::find(spins, wheelId, &ClaimableWheel::Id);
    const bool isOfDiamonds = spin != spins.end() && PrizeOf(*spin)->PrizeType == PrizeType::Diamond;
    const auto onEnded = [this, wheelId] {
        _known.TakeOutSpin(wheelId);
        AskAnew();
    };
    using enum PostPurchaseData::PurchaseCurrency;
    const auto claim =
        std::make_shared<FortuneWheelClaimEvent>(_serviceLocator, wheelId, isDouble, isOfDiamonds ? Diamond : Chip);
    const ClaimAnswer answer = co_await _claims.Send(claim, onEnded, wheelId);
    if (answer == ClaimAnswer::Refused) _refusedSpins.insert(wheelId);
    if (answer != ClaimAnswer::NotYet) onEnded();
    // A claim that isn't accepted ends here, as the news may open the popup for another spin.
    if (answer != ClaimAnswer::Accepted) co_return false;
    const KnownWheels::Answer news = co_await _known.Ask();
    co_return !news.Error;
}

}    // namespace Tessaro
