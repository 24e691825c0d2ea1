#include "web_api/events/bonus/FortuneWheelEvent.h"

#include <utility>

#include "store/models/FortuneWheelData.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

FortuneWheelEvent::FortuneWheelEvent(IServiceLocator& locator, std::shared_ptr<FortuneWheelData> data)
    : BackendEvent(locator), _data(std::move(data)) {}

std::shared_ptr<WebRequest> FortuneWheelEvent::GenerateRequest() { return std::make_shared<FortuneWheelRequest>(); }

void FortuneWheelEvent::OnAnswer(const FortuneWheelGetDataResponse& answer) {
    if (!answer.Error.empty() || (answer.FreeWheels.empty() && answer.SuperWheels.empty())) return OnNullAnswer();
    if (_data) _data->Fill(answer.Checksum, answer.FreeWheels, answer.SuperWheels);
    OnEventSucceeded();
}

}    // namespace Tessaro
