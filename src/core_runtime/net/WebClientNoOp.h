#pragma once
#include "core_runtime/net/WebClientBase.h"

namespace Vantor::Core::Net {

// Ends when and how its owner says, for tests and programs without a network.
class WebRequestManual : public WebRequestBase {
public:
    WebRequestManual(std::string url, WebMethod method)
        : WebRequestBase(Content{.Url = std::move(url), .Method = method}) {}

    // May be called before the request is sent. The first outcome counts.
    void SetSuccess(std::shared_ptr<IWebResponse> response) {
        End({WebError::None, {}, /*isRetryable=*/false, std::move(response)});
    }
    void SetError(WebError kind, std::string message, bool isRetryable = false,
                  std::shared_ptr<IWebResponse> response = {}) {
        End({kind, std::move(message), isRetryable, std::move(response)});
    }

    engine::Task<WebResult> Send() override;
    bool HasSent() const override { return _sentAt.has_value(); }
    engine::TimeSpan AgeTimeSpan() const override;
    float Progress() const override { return HasSent() && _outcome ? 1 : 0; }
    float UploadProgress() const override { return HasSent() ? 1 : 0; }
    void Dispose() override { SetError(WebError::Canceled, "Request canceled.", /*isRetryable=*/true); }

private:
    // Not a WebResult: that holds the request, which would keep itself alive.
    struct Outcome {
        WebError kind;
        std::string message;
        bool isRetryable;
        std::shared_ptr<IWebResponse> response;
    };
    void End(Outcome outcome);
    void Tell();

    std::optional<engine::TimeSpan> _sentAt;    // real time of the clock
    std::optional<Outcome> _outcome;
    std::optional<engine::TaskSource<WebResult>> _sending;
};

// Sends nothing.
class WebClientNoOp : public WebClientBase {
public:
    std::string EncodeForm(const Parameters& parameters) const override;    // escapes nothing

private:
    std::shared_ptr<WebRequestBase> MakeRequest(const std::string& url, WebMethod method) override {
        return std::make_shared<WebRequestManual>(url, method);
    }
};

}    // namespace Vantor::Core::Net
