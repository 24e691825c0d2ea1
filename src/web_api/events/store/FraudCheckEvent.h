#pragma once
#include <memory>
#include <string>

#include "store/models/Buyer.h"
#include "web_api/events/BackendEvent.h"

namespace Tessaro {

struct IBasicPopupManager;

// Asks whether the player may buy now. If the answer is no, it tells him, unless he has signed out.
class FraudCheckEvent : public BackendEvent<std::string> {
public:
    explicit FraudCheckEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const std::string& answer) override;
    void OnNullAnswer() override { OnAnswer(""); }

    const Buyer _buyer;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
};

}    // namespace Tessaro
