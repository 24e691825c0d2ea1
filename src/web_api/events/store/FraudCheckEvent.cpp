#include "web_api/events/store/FraudCheckEvent.h"

#include <cstdint>

#include "engine/base/number_text.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "web_api/requests/StoreRequests.h"
#include "web_api/responses/PurchaseResponses.h"

namespace Tessaro {

// An answer of 60 or more is the seconds that the player has to wait.
static std::string FraudRefusalText(const std::string& answer) {
    constexpr int secondsPerMinute = 60;
    std::int64_t number = -1;
    engine::TryParseNumber(answer, engine::NumberStyle::Whole, number);
    if (number == 0) return Util::Localized("fraud_warning_text");
    if (number < secondsPerMinute) return Util::Localized("generic_error");
    return Util::Localized("purchase_limit_timeout_text", static_cast<double>(number) / secondsPerMinute);
}

FraudCheckEvent::FraudCheckEvent(IServiceLocator& locator)
    : BackendEvent(locator)
    , _buyer(locator.Require<UserModel>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>()) {}

std::shared_ptr<WebRequest> FraudCheckEvent::GenerateRequest() {
    return std::make_shared<FraudCheckRequest>(_buyer.UserId());
}

void FraudCheckEvent::OnAnswer(const std::string& answer) {
    if (answer == FraudStatus::Success) return OnEventSucceeded();
    if (_buyer.IsSignedIn()) {
        const auto close = Messages::ClosingButton(PopupButtonType::Close);
        _basicPopupManager->CreateBasicPopup(Messages::Notice(FraudRefusalText(answer), close).Build());
    }
    OnEventFailed(Error(ErrorType::IapFraudError));
}

}    // namespace Tessaro
