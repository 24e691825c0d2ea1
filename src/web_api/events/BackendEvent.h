#pragma once
#include <optional>
#include <string>
#include <utility>

#include "shell/events/QueueableWebEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/screens/ILoadingController.h"
#include "web_api/http/IWebService.h"
#include "web_api/http/WebError.h"

namespace Tessaro {

// A web event whose answer may be JSON null. By default null fails with the generic error, and any other failure is
// passed on unchanged.
template <class TAnswer> class BackendEvent : public QueueableWebEvent<std::optional<TAnswer>> {
public:
    // For the developers' tools: as if the backend had answered so.
    void Deliver(const std::optional<TAnswer>& answer) { OnWebRequestSuccess(answer); }

protected:
    explicit BackendEvent(IServiceLocator& locator, bool showLoading = false)
        : QueueableWebEvent<std::optional<TAnswer>>(locator.Require<IWebService>(),
                                                    showLoading ? locator.Require<ILoadingController>() : nullptr) {}

    virtual void OnAnswer(const TAnswer& answer) = 0;
    virtual void OnNullAnswer() { OnWebRequestFailure(WebError::OfNullAnswer()); }
    void OnWebRequestFailure(const WebError& error) override { this->OnEventFailed(error); }
    void FailWith(std::string message) { this->OnEventFailed(Error(ErrorType::Default, std::move(message))); }

private:
    void OnWebRequestSuccess(const std::optional<TAnswer>& answer) final {
        if (answer) OnAnswer(*answer);
        else OnNullAnswer();
    }
};

}    // namespace Tessaro
