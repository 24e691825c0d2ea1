#pragma once
#include "shell/events/EventAwaiter.h"
#include "shell/locator/IServiceLocator.h"
#include "store/models/Wheel.h"
#include "store/wheel/WheelPayment.h"

namespace Tessaro {

struct ITrackService;
class PostPurchaseData;
struct ProductItem;
class ProductsData;
class UserModel;

// Pays for a spin of a super wheel, with diamonds at the backend or with money in the phone's store.
class SuperWheelPayment : public EventAwaiter {
public:
    explicit SuperWheelPayment(IServiceLocator& locator);

    engine::Task<WheelPayment> PayWithDiamonds(int segment);
    engine::Task<WheelPayment> PayWithMoney(std::shared_ptr<Wheel> wheel);
    void Clear() { EndTasks(); }    // who waits for a payment gets no answer

private:
    void Track(const Wheel& wheel, const ProductItem& product);

    IServiceLocator& _locator;
    const std::shared_ptr<IEventExecutor> _eventExecutor;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
};

}    // namespace Tessaro
