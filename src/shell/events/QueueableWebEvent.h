#pragma once
#include <utility>

#include "shell/events/QueueableEvent.h"
#include "shell/screens/ILoadingController.h"
#include "web_api/http/IWebService.h"

namespace Tessaro {

// A request to the game backend as a step. It lives until the answer is there; a loading controller covers the screen
// meanwhile. Derived classes report how it ended.
template <class TResponse> class QueueableWebEvent : public QueueableEvent {
public:
    explicit QueueableWebEvent(std::shared_ptr<IWebService> webService,
                               std::shared_ptr<ILoadingController> loadingController = nullptr)
        : _webService(std::move(webService)), _loadingController(std::move(loadingController)) {}

    void Execute() override {
        if (_loadingController) _answerHold = _loadingController->Hold();
        const auto self = std::static_pointer_cast<QueueableWebEvent>(shared_from_this());
        try {
            _webService->SendRequest<TResponse>(
                GenerateRequest(),
                [self](const TResponse& response) { self->Handle([&] { self->OnWebRequestSuccess(response); }); },
                [self](const WebError& error) { self->Handle([&] { self->OnWebRequestFailure(error); }); });
        } catch (...) {
            _answerHold = nullptr;
            throw;
        }
    }

protected:
    virtual std::shared_ptr<WebRequest> GenerateRequest() = 0;
    virtual void OnWebRequestSuccess(const TResponse& response) = 0;
    virtual void OnWebRequestFailure(const WebError& webError) = 0;

    const std::shared_ptr<IWebService> _webService;

private:
    // A handler that throws before it has reported fails the step, so that the steps behind it go on.
    template <class Handler> void Handle(const Handler& handler) {
        bool hasReported = false;
        const engine::Subscription onEnded = OnCompleted.Subscribe([&] { hasReported = true; });
        const engine::Subscription onMessage =
            OnCompletedWithMessage.Subscribe([&](const std::string&) { hasReported = true; });
        try {
            handler();
        } catch (...) {
            engine::ReportException();
            if (!hasReported) OnEventFailed(Error());
        }
        _answerHold = nullptr;
    }

    const std::shared_ptr<ILoadingController> _loadingController;
    LoadingHold _answerHold;
};

}    // namespace Tessaro
