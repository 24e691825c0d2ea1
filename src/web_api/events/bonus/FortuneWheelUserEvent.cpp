#include "web_api/events/bonus/FortuneWheelUserEvent.h"

#include <utility>

#include "store/models/FortuneWheelUserData.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

FortuneWheelUserEvent::FortuneWheelUserEvent(IServiceLocator& locator, std::shared_ptr<FortuneWheelUserData> data)
    : BackendEvent(locator), _data(std::move(data)) {}

std::shared_ptr<WebRequest> FortuneWheelUserEvent::GenerateRequest() {
    return std::make_shared<FortuneWheelUserDataRequest>();
}

void FortuneWheelUserEvent::OnAnswer(const FortuneWheelUserResponse& answer) {
    if (!answer.Error.empty()) return OnNullAnswer();
    if (_data) _data->Fill(answer.State());
    OnEventSucceeded();
}

}    // namespace Tessaro
