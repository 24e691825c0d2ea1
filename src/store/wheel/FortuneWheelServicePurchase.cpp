/*
 * Sells a wheel's spin for a video, diamonds or money and answers with the spin that was paid. The
 * pending purchase is kept in _purchaseTcs; while _fortuneWheelPurchaseEvent is set too, it still
 * waits for its video and can be replaced. A watched video and diamonds lead to a backend request,
 * money to a store flow, and after either the user data is fetched anew to find the spin. Results
 * and failures meet in CompletePurchase, which empties both members, so the next purchase can
 * start.
 */
#include <algorithm>
#include <utility>

#include "ads/game/IPeloraService.h"
#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "store/models/ProductsData.h"
#include "store/wheel/FortuneWheelService.h"
#include "store/wheel/WheelOffers.h"
#include "web_api/events/bonus/FortuneWheelPurchaseEvent.h"
#include "web_api/events/store/PurchaseFlowEvent.h"

namespace Tessaro {

// A request that succeeded should have left a spin, so it gets up to three looks; after a failed
// one a single look is enough.
static constexpr int RefreshesAfterPaidSpin = 3;

engine::Task<FortuneWheelService::PurchaseResult> FortuneWheelService::PurchaseWheel(WheelType type, int segment,
                                                                                     PriceType priceType) {
    // Diamond and store purchases don't set the event, so a second call is refused from their
    // start. With a video the refusal begins once the reward has moved the event into
    // PayAtBackend.
    if (_purchaseTcs && !_fortuneWheelPurchaseEvent)
        return engine::Task<PurchaseResult>::From(Error(ErrorType::Default, "another purchase is being paid"));
    _fortuneWheelPurchaseEvent = nullptr;
    if (const auto replaced = std::exchange(_purchaseTcs, std::nullopt)) replaced->SetCancelled();

    // The task is taken before a branch runs, because a branch can fail at once and empty
    // _purchaseTcs; the caller then still gets the error through this task.
    const auto task = _purchaseTcs.emplace().Task();
    if (type == WheelType::Free && priceType == PriceType::Ad) WatchAndEarn(segment);
    else if (type == WheelType::Super && priceType == PriceType::Gem)
        static_cast<void>(
            PayAtBackend(std::make_shared<FortuneWheelPurchaseEvent>(_serviceLocator, type, segment, priceType)));
    else if (type == WheelType::Super && priceType == PriceType::InApp) BuyInStore(segment);
    else FailPurchase("unsupported priceType, wheelType combination");
    return task;
}

void FortuneWheelService::FailPurchase(std::string message, ErrorType type) {
    CompletePurchase(Error(type, std::move(message)));
}

void FortuneWheelService::CompletePurchase(PurchaseResult result) {
    _fortuneWheelPurchaseEvent = nullptr;
    // The source leaves the member before it is answered, so a second completion finds nothing and
    // does nothing.
    if (const auto source = std::exchange(_purchaseTcs, std::nullopt)) source->SetResult(std::move(result));
}

// Stops at the first refresh that succeeds and leaves a claimable spin. With three refreshes, an
// error, then an empty list, then one spin returns that spin; if the third is empty as well, the
// answer is PaidSpinNotFound.
engine::Task<FortuneWheelService::PurchaseResult> FortuneWheelService::FetchPaidSpin(int refreshes) {
    for (int count = 0; count < refreshes; ++count) {
        const UserDataResult refresh = co_await GetFreshUserData();
        const auto spins = GetClaimableWheels();
        if (!refresh.Error && !spins.empty()) co_return PurchaseResult(spins.front());
    }
    co_return PurchaseResult(Error(ErrorType::Default, PaidSpinNotFound));
}

// --- with a video or with diamonds

void FortuneWheelService::WatchAndEarn(int segment) {
    const auto& grant = _fortuneWheelUserData->AdData;
    if (!grant) return FailPurchase("no free spin is granted");
    // Set before the video is shown, since OnVideoStatusChanged ignores reports while there is no
    // event. It carries the token and timestamp of the grant held at this moment.
    _fortuneWheelPurchaseEvent = std::make_shared<FortuneWheelPurchaseEvent>(_serviceLocator, WheelType::Free, segment,
                                                                             grant->Token, grant->Timestamp);
    std::string funnelId;
    const bool isAvailable = _rewardedAdService->IsRewardedAdAvailable(funnelId);
    _peloraService->Track().SendRewardedAdClicked(
        engine::EnumName(RewardedVideoPlace::FortuneWheel) + (isAvailable ? ":available" : ":not_available"), "",
        funnelId);
    if (isAvailable) _rewardedAdService->ShowRewardedAd(RewardedVideoPlace::FortuneWheel, shared_from_this());
    else FailPurchase("no rewarded ad available", ErrorType::NoAdAvailable);
}

void FortuneWheelService::OnVideoStatusChanged(RewardedVideoPlace place, RewardedVideoResult result) {
    // A reward moves the event out, so a second report for the same video ends here and can't pay
    // twice.
    if (place != RewardedVideoPlace::FortuneWheel || !_fortuneWheelPurchaseEvent) return;
    if (result == RewardedVideoResult::Failed) FailPurchase("rewarded ad failed", ErrorType::NoAdAvailable);
    else if (result == RewardedVideoResult::Cancelled) FailPurchase("rewarded ad cancelled");
    else if (result == RewardedVideoResult::Rewarded)
        static_cast<void>(PayAtBackend(std::exchange(_fortuneWheelPurchaseEvent, nullptr)));
}

engine::Task<> FortuneWheelService::PayAtBackend(std::shared_ptr<QueueableEvent> request) {
    const Failure failure = co_await Execute(request);
    // After a failure one look tells whether only the answer was lost: then the spin is paid.
    const PurchaseResult spin = co_await FetchPaidSpin(failure ? 1 : RefreshesAfterPaidSpin);
    // The request's own error is reported only if the look finds no spin either. A failed request
    // with a spin found counts as a success; a request that succeeded without a spin ends in
    // PaidSpinNotFound.
    if (failure && spin.Error) FailPurchase(failure->ErrorMessage());
    else CompletePurchase(spin);
}

// --- with money

void FortuneWheelService::BuyInStore(int segment) {
    const auto wheel = GetWheel(WheelType::Super, segment);
    if (!wheel) return FailPurchase("expected wheel is null");
    const auto product = FindWheelProduct(_productsData->WheelProducts, *wheel);
    if (!product) return FailPurchase("expected wheel product is null");
    static_cast<void>(PayInStore(product));
}

// The product is taken by value, so the coroutine shares its ownership while it waits;
// BuyInStore's own pointer is gone by then.
engine::Task<> FortuneWheelService::PayInStore(std::shared_ptr<ProductItem> product) {
    Logger::Info("IFortuneWheelScrollController.OnPurchaseEvent: Current chip: {0}, item; productId: {1}, amount: {2}, "
                 "price: {3}",
                 _userModel->Chips, product->ProductId, product->Amount(), product->Price());
    _productsData->SetSelectedProduct(product->ProductId);
    const auto flow = std::make_shared<PurchaseFlowEvent>(_serviceLocator, product);
    const auto outcome = OutcomeOf(flow);
    _eventExecutor->Enqueue(flow);

    const Failure failure = co_await outcome;
    if (failure) {
        Logger::Info("IFortuneWheelScrollController.OnPurchaseFailed: Reason : {0}", failure->ErrorMessage());
        co_return FailPurchase(failure->ErrorMessage());
    }
    Logger::Info("IFortuneWheelScrollController.OnPurchaseSucceeded");
    TrackStorePurchase(*product);
    const PurchaseResult spin = co_await FetchPaidSpin(1);
    // Comes after the look, whether or not it found a spin, so the wheel mark stays set while the
    // spin is awaited and is gone before the caller hears the result.
    EndWheelCredit();
    CompletePurchase(spin);
}

// No credit follows the purchase of a spin, and chip updates are ignored while one is awaited.
void FortuneWheelService::EndWheelCredit() {
    using enum PostPurchaseData::PurchaseCurrency;
    if (_postPurchaseData->PurchaseType == Wheel) _postPurchaseData->PurchaseType = None;
}

void FortuneWheelService::TrackStorePurchase(const ProductItem& product) try {
    // Taking the id out keeps it from being reported again with a later purchase.
    const std::string transactionId = std::exchange(_postPurchaseData->LastPurchaseTransactionId, {});
    const auto& wheels = WheelsOf(WheelType::Super);
    // If no super wheel on offer has this product, the purchase is still tracked, with a bare
    // "super:"; a wheel of segment 3 gives "super:3".
    const auto sold =
        std::ranges::find_if(wheels, [&](const auto& each) { return each->ProductId == product.ProductId; });
    _trackService->Track({.Counter = "purchase",
                          .Kingdom = "super_wheel",
                          .Phylum = "super:" + (sold == wheels.end() ? "" : std::to_string((*sold)->Segment)),
                          .Class = "payment",
                          .Family = product.ProductId,
                          .Genus = _userModel->Genus(),
                          .Value = product.AmountAsLong(),
                          .Attribute = product.PriceTaxonomy() + (transactionId.empty() ? "" : ":" + transactionId)});
} catch (const std::exception& error) { Logger::Error("{0}", error.what()); }

}    // namespace Tessaro
