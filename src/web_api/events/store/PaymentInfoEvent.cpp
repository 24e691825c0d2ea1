#include "web_api/events/store/PaymentInfoEvent.h"

#include "server_link/models/UserModel.h"
#include "store/models/PaymentInfoModel.h"
#include "web_api/requests/StoreRequests.h"

namespace Tessaro {

PaymentInfoEvent::PaymentInfoEvent(IServiceLocator& locator, bool showLoading)
    : BackendEvent(locator, showLoading)
    , _userId(locator.Require<UserModel>()->UserId)
    , _paymentInfo(locator.Require<PaymentInfoModel>()) {}

std::shared_ptr<WebRequest> PaymentInfoEvent::GenerateRequest() {
    return std::make_shared<PaymentInfoRequest>(_userId);
}

void PaymentInfoEvent::OnAnswer(const PaymentInfoResponse& answer) {
    _paymentInfo->Fill(answer.Uid, answer.UserCreateDate, answer.LastPurchaseDate);
    OnEventSucceeded();
}

}    // namespace Tessaro
