#pragma once
#include "core_runtime/net/NSURLError.h"
#include "core_runtime/net/NetSettings.h"
#include "core_runtime/net/WebClientBase.h"
#include "engine/net/http.h"

namespace Vantor::Core::Net {

struct InternalWebErrorEventArgs {
    std::shared_ptr<WebRequestBase> Request;
    std::string Error;
    bool WillRetry;
};

// Goes to a real server. Retried when the connection breaks, within its one time-out. Answers come on the main thread.
class PlatformWebRequest : public WebRequestBase {
public:
    PlatformWebRequest(WebClientBase::Hook rewriteHook, const NetSettings& settings, std::string url, WebMethod method);

    engine::Task<WebResult> Send() override;
    bool HasSent() const override { return _sent; }
    engine::TimeSpan AgeTimeSpan() const override;
    float Progress() const override { return _attempt ? _attempt->DownloadProgress() : 0; }
    float UploadProgress() const override { return _attempt ? _attempt->UploadProgress() : 0; }
    void Dispose() override;

    engine::SharedEvent<const InternalWebErrorEventArgs&> OnInternalWebError;

    // --- what the texts of errors mean

    // What one attempt brought.
    struct Outcome {
        int ResponseCode = 0;
        std::optional<std::string> Error = {};
        TextMap ResponseHeaders = {};
        engine::Bytes DownloadedBytes = {};
    };
    static NSURLError ParseiOSErrorCodeFromErrorString(std::string_view error);    // NSURLErrorUnknown if it has none
    static WebError GetWebError(const std::optional<std::string>& error);
    static bool IsRetryableLowLevelNetworkError(const std::optional<std::string>& error);
    WebResult GetResult(const Outcome& outcome);

private:
    static engine::Task<WebResult> Run(std::shared_ptr<PlatformWebRequest> self);
    static engine::Task<WebResult> RunAttempts(std::shared_ptr<PlatformWebRequest> self);
    void StartAttempt(engine::TimeSpan timeLeft);
    WebResult Fail(WebError kind, std::string message);    // a retryable failure
    bool IsTimeUp() const { return TimeoutTimeSpan() > engine::TimeSpan::Zero() && AgeTimeSpan() >= TimeoutTimeSpan(); }
    WebResult FailForTime();
    WebResult FailForDisposal() { return Fail(WebError::Canceled, "Request canceled."); }

    const WebClientBase::Hook _rewriteHook;
    const int _maxRetries;
    std::optional<engine::TimeSpan> _sentAt;    // real time of the clock
    std::optional<engine::HttpRequest> _attempt;
    bool _sent = false, _disposed = false;
};

class PlatformWebClient : public WebClientBase {
public:
    explicit PlatformWebClient(std::shared_ptr<const NetSettings> settings);

private:
    std::shared_ptr<WebRequestBase> MakeRequest(const std::string& url, WebMethod method) override {
        return std::make_shared<PlatformWebRequest>(RewriteHook(), *_settings, url, method);
    }

    const std::shared_ptr<const NetSettings> _settings;
};

}    // namespace Vantor::Core::Net
