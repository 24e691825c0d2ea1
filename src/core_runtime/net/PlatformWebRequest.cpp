#include "core_runtime/net/PlatformWebRequest.h"

#include <array>
#include <cmath>
#include <limits>

#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/tasks/QueloExtensions.h"
#include "core_runtime/util/StringUtil.h"
#include "engine/base/clock.h"
#include "engine/base/regex.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"
#include "engine/scene/scenes.h"

namespace Vantor::Core::Net {

using engine::Task;
using engine::TimeSpan;

static constexpr std::string_view lateAnswer = "Request timeout";

PlatformWebRequest::PlatformWebRequest(WebClientBase::Hook rewriteHook, const NetSettings& settings, std::string url,
                                       WebMethod method)
    : WebRequestBase(Content{.Url = std::move(url),
                             .Method = method,
                             .TimeoutTimeSpan = settings.DefaultTimeoutTimeSpan,
                             .ProgressTimeoutTimeSpan = settings.DefaultProgressTimeoutTimeSpan})
    , _rewriteHook(std::move(rewriteHook))
    , _maxRetries(settings.MaxInternalErrorRetries) {}

TimeSpan PlatformWebRequest::AgeTimeSpan() const {
    return _sentAt ? engine::clock.RealSpan() - *_sentAt : TimeSpan::Zero();
}

void PlatformWebRequest::Dispose() {
    _disposed = true;
    if (_attempt) _attempt->Dispose();
}

WebResult PlatformWebRequest::Fail(WebError kind, std::string message) {
    return WebResult(shared_from_this(), /*response=*/nullptr, /*isRetryable=*/true, kind, std::move(message));
}
WebResult PlatformWebRequest::FailForTime() {
    return Fail(WebError::Timeout, "Request timed out after " +
                                       Util::StringUtil::ToStringInvariant(TimeoutTimeSpan().TotalSeconds()) +
                                       " seconds.");
}

// --- sending

Task<WebResult> PlatformWebRequest::Send() {
    ErrorHandling::MultiPreconditions checks;
    checks.False(_disposed, "disposed");
    checks.False(_sent, "sent");
    checks.NotNullOrEmpty(Url(), "No URL specified for web request.");
    if (!checks.IsSuccessful()) return Task<WebResult>::From(Fail(WebError::UnknownError, checks.ErrorMessage()));
    _sent = true;
    const auto self = std::static_pointer_cast<PlatformWebRequest>(shared_from_this());
    if (engine::mainThread.IsCurrent()) return Run(self);
    return Tasks::QueloExtensions::CallbackOrForwardErrors(engine::Later(), [self] { return Run(self); });
}

Task<WebResult> PlatformWebRequest::Run(std::shared_ptr<PlatformWebRequest> self) {
    if (self->_rewriteHook) self->_rewriteHook(*self);
    self->_sentAt = engine::clock.RealSpan();
    std::string reason = "it isn't absolute";
    const auto address = engine::Uri::Parse(self->Url(), &reason);
    if (!address || !address->isAbsolute)
        co_return self->Fail(WebError::UnknownError,
                             "The URL given was not valid: " + self->Url() + ".  Exception: " + reason);
    self->RaiseStarted();
    const Task<WebResult> ending = RunAttempts(self);
    const WebResult result = co_await ending;
    self->_attempt.reset();
    self->RaiseEnded(result);
    co_return result;
}

Task<WebResult> PlatformWebRequest::RunAttempts(std::shared_ptr<PlatformWebRequest> self) {
    for (int retries = self->_maxRetries;; --retries) {
        if (self->_disposed) co_return self->FailForDisposal();    // by a handler, or on its way to this thread
        const TimeSpan timeout = self->TimeoutTimeSpan(), left = timeout - self->AgeTimeSpan();
        const bool hasTimeout = timeout > TimeSpan::Zero();
        if (hasTimeout && left <= TimeSpan::Zero()) co_return self->FailForTime();
        self->StartAttempt(hasTimeout ? left : TimeSpan::Zero());

        const engine::HttpRequest& attempt = *self->_attempt;
        bool isStuck = false;
        float lastProgress = 0;
        TimeSpan lastChange = engine::clock.RealSpan();
        const auto isOver = [&] {
            if (self->_disposed) return true;
            if (attempt.IsDone()) return !self->HoldCompletion() || attempt.Error() == lateAnswer;
            const float progress = attempt.DownloadProgress() + attempt.UploadProgress();
            if (std::exchange(lastProgress, progress) != progress) lastChange = engine::clock.RealSpan();
            const TimeSpan limit = self->ProgressTimeoutTimeSpan();
            return isStuck = limit > TimeSpan::Zero() && engine::clock.RealSpan() - lastChange > limit;
        };
        const Task<> over = engine::scenes.WaitUntil(isOver);
        co_await over;

        if (self->_disposed) co_return self->FailForDisposal();
        if (isStuck) {
            self->_attempt->Dispose();
            const std::string limit =
                Util::StringUtil::ToStringInvariant(self->ProgressTimeoutTimeSpan().TotalSeconds());
            co_return self->Fail(WebError::ProgressTimeout,
                                 "Request made no progress for " + limit + " seconds and timed out.");
        }
        const auto error = attempt.Error();
        if (error == lateAnswer && self->IsTimeUp()) co_return self->FailForTime();
        if (!IsRetryableLowLevelNetworkError(error)) {
            Outcome outcome{attempt.Status(), error, {}, attempt.Body()};
            for (const auto& [name, value] : attempt.Headers()) {
                std::string& known = outcome.ResponseHeaders[name];
                known += (known.empty() ? "" : ", ") + value;
            }
            co_return self->GetResult(outcome);
        }
        self->OnInternalWebError.RaiseGuarded({self, *error, retries > 0});
        if (retries <= 0)
            co_return self->Fail(GetWebError(error), "Gave up retrying after low-level network error: " + *error);
    }
}

void PlatformWebRequest::StartAttempt(TimeSpan timeLeft) {
    auto& attempt = _attempt.emplace(engine::ToUpper(engine::EnumName(Method())), Url());
    for (const auto& [name, value] : Headers()) attempt.SetHeader(name, value);
    if (!Bytes().empty()) attempt.SetBody(Bytes());
    if (engine::Uri::Parse(Url())->scheme == "http") attempt.AllowPlainHttp();    // no redirect may choose that
    constexpr double longest = std::numeric_limits<int>::max();
    attempt.SetTimeout(static_cast<int>(std::min(std::ceil(timeLeft.TotalSeconds()), longest)));
    engine::ReportIfFails(attempt.Send());
}

// --- what the texts of errors mean

namespace {

bool IsSslError(NSURLError code) {
    return code <= NSURLError::NSURLErrorSecureConnectionFailed &&
           code >= NSURLError::NSURLErrorClientCertificateRejected;
}

bool IsOneOf(std::string_view error, std::initializer_list<std::string_view> texts,
             std::initializer_list<std::string_view> beginnings) {
    return std::ranges::find(texts, error) != texts.end() ||
           std::ranges::any_of(beginnings, [&](std::string_view beginning) { return error.starts_with(beginning); });
}

int StatusOf(const PlatformWebRequest::Outcome& outcome) {
    // Only the first "HTTP" is tried: a server's header full of them would hold the frame up for seconds.
    static const engine::Regex statusLine("HTTP(*COMMIT).* ([0-9]+)");
    if (outcome.ResponseCode > 0) return outcome.ResponseCode;
    int status = 0;
    if (const auto header = outcome.ResponseHeaders.find("STATUS"); header != outcome.ResponseHeaders.end()) {
        const auto match = statusLine.Find(header->second);
        Util::StringUtil::TryParseInvariant(match ? match->at(1) : header->second, status);
    } else if (const std::string error = outcome.Error.value_or(""); error.size() > 4 && error[3] == ':')
        Util::StringUtil::TryParseInvariant(error.substr(0, 3), status);
    return std::max(status, 0);
}

}    // namespace

NSURLError PlatformWebRequest::ParseiOSErrorCodeFromErrorString(std::string_view error) {
    constexpr auto unknown = static_cast<int>(NSURLError::NSURLErrorUnknown);
    return static_cast<NSURLError>(Util::StringUtil::ParseInt(error.substr(0, error.find(',')), unknown));
}

WebError PlatformWebRequest::GetWebError(const std::optional<std::string>& error) {
    using enum WebError;
    using enum NSURLError;
    if (!error || error->empty()) return None;
    if (const NSURLError code = ParseiOSErrorCodeFromErrorString(*error); code < NSURLErrorUnknown) {
        switch (code) {
            case NSURLErrorCannotFindHost:
            case NSURLErrorDNSLookupFailed: return NoDns;
            case NSURLErrorBadURL:
            case NSURLErrorUnsupportedURL: return BadRequest;
            case NSURLErrorTimedOut: return Timeout;
            case NSURLErrorCannotConnectToHost:
            case NSURLErrorNetworkConnectionLost:
            case NSURLErrorNotConnectedToInternet: return NoInternet;
            default: return IsSslError(code) ? SslError : UnknownError;
        }
    }
    if (IsOneOf(*error, {"A server with the specified hostname could not be found."},
                {"Could not resolve host:", "Resolving host timed out:", "java.net.UnknownHostException:"}))
        return NoDns;
    if (IsOneOf(*error,
                {"No internet connection found.", "The Internet connection appears to be offline.",
                 "Network is unreachable", "Cannot resolve destination host"},
                {"java.net.NoRouteToHostException:"}))
        return NoInternet;
    if (IsOneOf(*error, {"timeout exceeded", lateAnswer}, {"java.net.SocketTimeoutException:"})) return Timeout;
    return *error == "The network connection was lost." ? NetworkingError : UnknownError;
}

bool PlatformWebRequest::IsRetryableLowLevelNetworkError(const std::optional<std::string>& error) {
    using enum NSURLError;
    if (!error) return false;
    if (const NSURLError code = ParseiOSErrorCodeFromErrorString(*error); code < NSURLErrorUnknown) {
        constexpr std::array retryable{NSURLErrorCannotFindHost,
                                       NSURLErrorCannotConnectToHost,
                                       NSURLErrorNetworkConnectionLost,
                                       NSURLErrorDNSLookupFailed,
                                       NSURLErrorResourceUnavailable,
                                       NSURLErrorNotConnectedToInternet,
                                       NSURLErrorUserCancelledAuthentication,
                                       NSURLErrorUserAuthenticationRequired};
        return IsSslError(code) || std::ranges::find(retryable, code) != retryable.end();
    }
    return IsOneOf(*error,
                   {"The network connection was lost.",
                    "An SSL error has occurred and a secure connection to the server cannot be made."},
                   {"javax.net.ssl.SSLHandshakeException:", "javax.net.ssl.SSLException: SSL handshake"});
}

WebResult PlatformWebRequest::GetResult(const Outcome& outcome) {
    using enum WebError;
    const int status = StatusOf(outcome);
    const bool hasBody = status > 399 || !outcome.Error;
    const engine::Bytes body = hasBody ? outcome.DownloadedBytes : engine::Bytes();
    const auto response = std::make_shared<BasicWebResponse>(status, engine::RepairUtf8(engine::ToText(body)), body,
                                                             outcome.ResponseHeaders);

    const bool isBusy = status >= 502 && status <= 504;
    WebError kind = GetWebError(outcome.Error);
    bool isRetryable = isBusy;
    if (kind == UnknownError && (status == 200 || status == 0)) {
        isRetryable = IsTimeUp();
        if (isRetryable) kind = Timeout;
    } else if (kind == UnknownError || status >= 400) kind = Status;
    else isRetryable = kind == NetworkingError || kind == Timeout || kind == NoDns || kind == NoInternet;
    if (kind == None) return WebResult(shared_from_this(), response);
    return WebResult(shared_from_this(), response, isRetryable, kind, outcome.Error);
}

PlatformWebClient::PlatformWebClient(std::shared_ptr<const NetSettings> settings)
    : _settings(ErrorHandling::Preconditions::NotNull(settings, "settings") ? std::move(settings)
                                                                            : std::make_shared<NetSettings>()) {}

}    // namespace Vantor::Core::Net
