#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "server_link/models/UserModel.h"
#include "shell/events/DeepLinkEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/http/IWebService.h"
#include "web_api/http/WebError.h"

namespace Tessaro {

struct IBasicPopupManager;

// A link that takes one request to the backend, and shows the player what came of it.
class DeepLinkWebEvent : public DeepLinkEvent {
protected:
    DeepLinkWebEvent(IServiceLocator& locator, const std::string& url);

    // Keeps the event alive until the answer. It fails if the player has signed out by then, or with JSON null.
    template <class TAnswer>
    void Send(const std::shared_ptr<WebRequest>& request, std::function<void(const TAnswer&)> onAnswer) {
        const auto self = std::static_pointer_cast<DeepLinkWebEvent>(shared_from_this());
        _webService->SendRequest<std::optional<TAnswer>>(
            request,
            [self, onAnswer = std::move(onAnswer), userId = UserModel->UserId](const std::optional<TAnswer>& answer) {
                if (!self->UserModel->IsSignedIn(userId)) return self->FailWith("The answer is another player's");
                if (answer) onAnswer(*answer);
                else self->OnWebRequestFailure(WebError::OfNullAnswer());
            },
            [self](const WebError& error) { self->OnWebRequestFailure(error); });
    }
    virtual void OnWebRequestFailure(const WebError& error) = 0;

    void ShowMessage(const std::string& message, std::function<void()> onPressed = nullptr);
    void FailWith(const std::string& message) { OnEventFailed(Error(ErrorType::Default, message)); }

    const std::shared_ptr<Tessaro::UserModel> UserModel;

private:
    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
};

}    // namespace Tessaro
