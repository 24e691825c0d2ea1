#pragma once
#include <memory>
#include <string>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/PurchaseResponses.h"

namespace Tessaro {

class PaymentInfoModel;

class PaymentInfoEvent : public BackendEvent<PaymentInfoResponse> {
public:
    explicit PaymentInfoEvent(IServiceLocator& locator, bool showLoading = false);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const PaymentInfoResponse& answer) override;

    const std::string _userId;
    const std::shared_ptr<PaymentInfoModel> _paymentInfo;
};

}    // namespace Tessaro
