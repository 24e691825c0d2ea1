#pragma once
#include <utility>

#include "shell/events/QueueableEvent.h"
#include "shell/screens/ILoadingController.h"
#include "web_api/http/IWebService.h"

namespace Tessaro {

// A request to the game backend as a step. It lives until the answer is there; with a loading controller the screen is
// covered meanwhile. What is derived from it reports how it ended.
template <class TResponse> class QueueableWebEvent : public QueueableEvent {
public:
    explicit QueueableWebEvent(std::shared_ptr<IWebService> webService,
                               std::shared_ptr<ILoadingController> loadingController = nullptr)
        : _webService(std::move(webService)), _loadingController(std::move(loadingController)) {}

    void Execute() override {
        if (_loadingController) _loadingController->Show();
        const auto self = std::static_pointer_cast<QueueableWebEvent>(shared_from_this());
        _webService->SendRequest<TResponse>(
            GenerateRequest(),
            [self](const TResponse& response) {
                self->OnWebRequestSuccess(response);
                self->HideLoading();
            },
            [self](const WebError& error) {
                self->OnWebRequestFailure(error);
                self->HideLoading();
            });
    }

protected:
    virtual std::shared_ptr<WebRequest> GenerateRequest() = 0;
    virtual void OnWebRequestSuccess(const TResponse& response) = 0;
    virtual void OnWebRequestFailure(const WebError& webError) = 0;

    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<ILoadingController> _loadingController;

private:
    void HideLoading() {
        if (_loadingController) _loadingController->Hide();
    }
};

}    // namespace Tessaro
