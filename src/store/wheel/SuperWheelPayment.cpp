#include "store/wheel/SuperWheelPayment.h"

#include <algorithm>
#include <utility>

#include "analytics/game/ITrackService.h"
#include "engine/base/clock.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "store/models/ProductsData.h"
#include "store/wheel/WheelOffers.h"
#include "web_api/events/bonus/FortuneWheelPurchaseEvent.h"

namespace Tessaro {

SuperWheelPayment::SuperWheelPayment(IServiceLocator& locator)
    : _locator(locator)
    , _productsData(locator.Require<ProductsData>())
    , _trackService(locator.Require<ITrackService>())
    , _userModel(locator.Require<UserModel>())
    , _requestService(locator.Require<IRequestService>())
    , _purchase(locator) {}

engine::Task<WheelPayment> SuperWheelPayment::PayWithDiamonds(int segment) {
    constexpr double longestWork = 20;    // seconds, after it gave no answer
    const double began = engine::clock.UnscaledTime();
    const Failure failure = co_await Execute(
        std::make_shared<FortuneWheelPurchaseEvent>(_locator, WheelType::Super, segment, PriceType::Gem));
    if (!failure) co_return WheelPayment();
    // The longer the backend was silent, the longer it may still be at work.
    const double now = engine::clock.UnscaledTime();
    if (failure->IsUnanswered) _underWayUntil = now + std::min(2 * (now - began), longestWork);
    else OnDiamondsRefused();
    co_return WheelPayment::Unanswered(*failure);    // the caller then looks for a spin bought on another device
}

bool SuperWheelPayment::MayBeUnderWay() const { return engine::clock.UnscaledTime() < _underWayUntil; }

// The diamonds may have been spent elsewhere.
void SuperWheelPayment::OnDiamondsRefused() const {
    Messages::ShowOnTop(*_locator.Require<IBasicPopupManager>(), Util::Localized("generic_error"),
                        PopupButtonType::Check);
    _requestService->SendUserRefreshChips();
}

engine::Task<WheelPayment> SuperWheelPayment::PayWithMoney(const Wheel& wheel) {
    const auto product = FindWheelProduct(_productsData->WheelProducts, wheel);
    if (!product) return engine::Task<WheelPayment>::From(WheelPayment::Refused("expected wheel product is null"));
    Logger::Info("IFortuneWheelScrollController.OnPurchaseEvent: Current chip: {0}, item; productId: {1}, amount: {2}, "
                 "price: {3}",
                 _userModel->Chips, product->ProductId, product->Amount(), product->Price());
    const engine::TaskSource<WheelPayment> payment;
    _purchase.Start(
        product,
        [this, payment, segment = wheel.Segment](AnalyticsEvent sold) {
            OnPurchaseSucceeded(segment, std::move(sold));
            payment.SetResult(WheelPayment());
        },
        [payment](const Error& failure) {
            Logger::Info("IFortuneWheelScrollController.OnPurchaseFailed: Reason : {0}", failure.ForLog());
            const bool isCancelled = failure.Type == ErrorType::PurchaseCancelled;
            payment.SetResult(isCancelled ? WheelPayment::Refused(failure.ErrorMessage())
                                          : WheelPayment::Unanswered(failure));
        });
    return payment.Task();
}

void SuperWheelPayment::OnPurchaseSucceeded(int segment, AnalyticsEvent sold) const {
    Logger::Info("IFortuneWheelScrollController.OnPurchaseSucceeded");
    sold.Kingdom = "super_wheel";
    sold.Phylum = "super:" + std::to_string(segment);
    sold.Class = "payment";
    sold.Genus = _userModel->Genus();
    _trackService->Track(sold);
}

void SuperWheelPayment::Clear() {
    EndTasks();
    _purchase.Abandon();
    _underWayUntil = 0;
}

}    // namespace Tessaro
