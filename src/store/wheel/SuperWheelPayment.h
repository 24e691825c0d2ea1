#pragma once
#include "shell/events/EventAwaiter.h"
#include "shell/locator/IServiceLocator.h"
#include "store/billing/ProductPurchase.h"
#include "store/models/Wheel.h"
#include "store/wheel/WheelPayment.h"

namespace Tessaro {

struct IRequestService;
struct ITrackService;
class ProductsData;
class UserModel;

// Pays for a spin of a super wheel, with diamonds at the backend or with money in the phone's store.
class SuperWheelPayment : public EventAwaiter {
public:
    explicit SuperWheelPayment(IServiceLocator& locator);

    engine::Task<WheelPayment> PayWithDiamonds(int segment);
    // Whether the backend may still be at work on diamonds for which it gave no answer.
    bool MayBeUnderWay() const;
    engine::Task<WheelPayment> PayWithMoney(const Wheel& wheel);
    void Clear();    // who waits for a payment gets no answer

private:
    void OnDiamondsRefused() const;
    void OnPurchaseSucceeded(int segment, AnalyticsEvent sold) const;

    IServiceLocator& _locator;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IRequestService> _requestService;
    ProductPurchase _purchase;
    double _underWayUntil = 0;    // at the latest, in UnscaledTime
};

}    // namespace Tessaro
