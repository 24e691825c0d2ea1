#include "store/wheel/SuperWheelPayment.h"

#include <utility>

#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "store/models/ProductsData.h"
#include "store/wheel/WheelOffers.h"
#include "web_api/events/bonus/FortuneWheelPurchaseEvent.h"
#include "web_api/events/store/PurchaseFlowEvent.h"

namespace Tessaro {

SuperWheelPayment::SuperWheelPayment(IServiceLocator& locator)
    : _locator(locator)
    , _eventExecutor(locator.Require<IEventExecutor>())
    , _productsData(locator.Require<ProductsData>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _trackService(locator.Require<ITrackService>())
    , _userModel(locator.Require<UserModel>()) {}

engine::Task<WheelPayment> SuperWheelPayment::PayWithDiamonds(int segment) {
    const Failure failure = co_await Execute(
        std::make_shared<FortuneWheelPurchaseEvent>(_locator, WheelType::Super, segment, PriceType::Gem));
    co_return failure ? WheelPayment::Unanswered(*failure) : WheelPayment();
}

engine::Task<WheelPayment> SuperWheelPayment::PayWithMoney(std::shared_ptr<Wheel> wheel) {
    const auto product = FindWheelProduct(_productsData->WheelProducts, *wheel);
    if (!product) co_return WheelPayment::Refused("expected wheel product is null");
    Logger::Info("IFortuneWheelScrollController.OnPurchaseEvent: Current chip: {0}, item; productId: {1}, amount: {2}, "
                 "price: {3}",
                 _userModel->Chips, product->ProductId, product->Amount(), product->Price());
    _productsData->SetSelectedProduct(product->ProductId);
    const auto flow = std::make_shared<PurchaseFlowEvent>(_locator);
    const auto outcome = OutcomeOf(flow);
    _eventExecutor->Enqueue(flow);

    const Failure failure = co_await outcome;
    if (failure) {
        Logger::Info("IFortuneWheelScrollController.OnPurchaseFailed: Reason : {0}", failure->ErrorMessage());
        if (failure->Type == ErrorType::PurchaseCancelled) co_return WheelPayment::Refused(failure->ErrorMessage());
        co_return WheelPayment::Unanswered(*failure);
    }
    Logger::Info("IFortuneWheelScrollController.OnPurchaseSucceeded");
    Track(*wheel, *product);
    co_return WheelPayment();
}

void SuperWheelPayment::Track(const Wheel& wheel, const ProductItem& product) try {
    const std::string transactionId = std::exchange(_postPurchaseData->LastPurchaseTransactionId, {});
    _trackService->Track({.Counter = "purchase",
                          .Kingdom = "super_wheel",
                          .Phylum = "super:" + std::to_string(wheel.Segment),
                          .Class = "payment",
                          .Family = product.ProductId,
                          .Genus = _userModel->Genus(),
                          .Value = product.AmountAsLong(),
                          .Attribute = product.PriceTaxonomy() + (transactionId.empty() ? "" : ":" + transactionId)});
} catch (const std::exception& error) { Logger::Error("{0}", error.what()); }

}    // namespace Tessaro
