#include "web_api/events/store/PurchaseEvent.h"

#include <string>
#include <utility>

#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"

namespace Tessaro {

PurchaseEvent::PurchaseEvent(IServiceLocator& locator, std::shared_ptr<ProductItem> product)
    : _product(std::move(product))
    , _buyer(locator.Require<UserModel>())
    , _billingService(locator.Require<IBillingService>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>()) {}

void PurchaseEvent::Execute() {
    _hasReported = false;
    if (!_buyer.IsSignedIn()) return OnEventFailed(Error(ErrorType::PurchaseCancelled));
    // The billing service keeps the callbacks until the next purchase.
    const std::weak_ptr<PurchaseEvent> weak = std::static_pointer_cast<PurchaseEvent>(shared_from_this());
    _billingService->PurchaseItem(
        _product,
        [weak](const BillingResult& result) {
            if (const auto self = weak.lock()) self->OnPurchased(result);
        },
        [weak](BillingStatus status) {
            if (const auto self = weak.lock()) self->OnPurchaseFailed(status);
        });
}

void PurchaseEvent::OnPurchased(const BillingResult& result) {
    if (std::exchange(_hasReported, true)) return;
    if (result.BillingStatus != BillingStatus::Ok) return OnEventFailed(Error(ErrorType::Default));
    OnEventSucceeded();
}

void PurchaseEvent::OnPurchaseFailed(BillingStatus status) {
    using enum BillingStatus;
    if (std::exchange(_hasReported, true)) return;
    const auto popupManager = _basicPopupManager;    // a copy, as a listener of the failure may release this step
    const bool isSilent = status == Cancel || status == NetworkFailed || !_buyer.IsSignedIn();
    OnEventFailed(Error(status == Cancel ? ErrorType::PurchaseCancelled : ErrorType::Default));
    if (isSilent) return;
    const std::string message =
        Util::Localized(status == NotInitialized ? "buy_chips_failure_no_google_access" : "purchase_failed");
    const auto close = Messages::ClosingButton(PopupButtonType::Close);
    popupManager->CreateBasicPopup(
        BasicPopupModel::Builder().SetMessage(message).SetLeftButton(close).WithBackground().WithOnTop().Build());
}

}    // namespace Tessaro
