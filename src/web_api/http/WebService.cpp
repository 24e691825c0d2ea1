#include "web_api/http/WebService.h"

#include <optional>

#include "core_runtime/net/PlatformWebRequest.h"
#include "engine/async/main_thread.h"
#include "engine/async/task.h"
#include "engine/base/bytes.h"
#include "engine/base/enum_names.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/json/json.h"
#include "engine/net/reachability.h"
#include "server_link/models/BuildInfo.h"
#include "shell/logging/Logger.h"
#include "web_api/http/WebError.h"
#include "web_api/http/WebLogMask.h"
#include "web_api/http/WebUrlBuilder.h"
#include "web_api/models/Environment.h"

namespace Tessaro {

namespace Net = Vantor::Core::Net;

namespace {

constexpr engine::TimeSpan UploadTimeOut{15 * engine::TimeSpan::TicksPerSecond};
constexpr int StatusOk = 200, LastGoodStatus = 299;

// The backend has understood, and says no. Whoever was signed out, too slow or too quick may ask again. A page in HTML
// is a stranger's, as that of an office's filter.
bool IsRefusal(int status, std::string_view answer) {
    constexpr int firstRefusal = 400, signedOut = 401, tooSlow = 408, tooQuick = 429, lastRefusal = 499;
    return status >= firstRefusal && status <= lastRefusal && status != signedOut && status != tooSlow &&
           status != tooQuick && !engine::Trim(answer).starts_with('<');
}

bool IsNotThere(int status) {
    constexpr int notFound = 404, gone = 410;
    return status == notFound || status == gone;
}

struct TransferOutcome {
    int Status = 0;    // 0 without an answer
    std::string Text = {};
    std::optional<std::string> KitError = {};
};

struct TransferCaller {
    std::string Address;    // masked: errors get into the log too
    bool IsLogged;          // else a log collector that isn't there would fill the log at each sign-in
    IWebService::Failure OnFailure;

    void Fail(const std::string& message, int status, const std::string& inPlaceOfAnswer = {}) const {
        if (!OnFailure) return;
        WebError error("Send Request Error. Url : " + Address, message, !IsRefusal(status, message));
        error.IsNotThere = IsNotThere(status);
        error.InPlaceOfAnswer = inPlaceOfAnswer;
        OnFailure(error);
    }
};

Net::WebMethod KitMethod(const WebRequest& request) { return static_cast<Net::WebMethod>(request.Method()); }

bool IsProtectedAddress(const std::string& url) {
    return engine::ToLower(url).starts_with("https://") || engine::IsLoopbackUrl(url);
}

void LogRequest(const WebRequest& request, const Net::WebRequestBase& transfer, const std::string& address) {
    std::string lines = engine::Format(">>> HTTP[{0}]: {1}", engine::EnumName(transfer.Method()), address);
    if (request.ParameterEncoding() == ParameterEncoding::JsonEncode || request.Method() != HttpMethod::Get)
        lines += "\nBody: " + WebLogMask::Json(request.ToJsonString());
    const engine::JsonMap<std::string> headers(transfer.Headers().begin(), transfer.Headers().end());
    Logger::Info("{0}\nHeaders: {1}", lines, WebLogMask::Json(engine::WriteJson(headers)));
}

void LogAnswer(const TransferOutcome& outcome, const std::string& address) {
    if (outcome.Status == 0) return;
    Logger::Info("<<< HTTP[{0}]: {1}\n{2}", outcome.Status, address, WebLogMask::Json(outcome.Text));
}

TransferOutcome OutcomeOf(const engine::Task<Net::WebResult>& sent, const std::string& address) {
    TransferOutcome outcome;
    if (!sent.IsCompleted()) return outcome;
    const Net::WebResult& result = sent.Result();
    if (result.Response) outcome = {result.Response->Status(), result.Response->Text()};
    if (!result.IsSuccessful())
        outcome.KitError = engine::Replace(result.ErrorInfo()->Message, result.Request->Url(), address);
    return outcome;
}

// Sends and logs. `onEnded` is never called inside this call.
void RunTransfer(const WebRequest& request, Net::WebRequestBase& transfer, const std::string& address,
                 std::function<void(const TransferOutcome&)> onEnded) {
    if (request.ShouldLogRequest()) LogRequest(request, transfer, address);
    if (!IsProtectedAddress(transfer.Url())) {
        const std::string refusal = "Only https may leave this machine: " + address;
        return engine::mainThread.Post([onEnded, refusal] { onEnded({.KitError = refusal}); });
    }
    const engine::Task<Net::WebResult> sent = transfer.Send();
    const auto end = [sent, address, onEnded = std::move(onEnded), shouldLog = request.ShouldLogResponse()] {
        const TransferOutcome outcome = OutcomeOf(sent, address);
        if (shouldLog) LogAnswer(outcome, address);
        onEnded(outcome);
    };
    if (sent.IsDone()) engine::mainThread.Post(end);
    else sent.WhenDone(end);
}

void DeliverAnswer(const std::string& text, const std::function<void(const std::string&)>& onAnswer,
                   const TransferCaller& caller) {
    const auto fail = [&](const std::string& message) {
        Logger::Error("Web error: {0} == {1} {2}", caller.Address, message, WebLogMask::Json(text));
        caller.Fail(message, StatusOk);
    };
    if (text.empty() && !caller.OnFailure) return;    // the log collector answers so, and nobody waits for it
    if (text.empty()) return fail("");
    try {
        onAnswer(text);
    } catch (const engine::FormatError& unreadable) {    // the peer's fault, not ours
        fail(unreadable.what());
    } catch (const std::exception& error) {
        fail(error.what());
        engine::ReportException();
    }
}

void EndRequest(const TransferOutcome& outcome, const std::function<void(const std::string&)>& onAnswer,
                const TransferCaller& caller) {
    if (outcome.Status == 0) {
        if (caller.IsLogged)
            Logger::Warn("response or result is null. no internet connection: {0}: {1}", caller.Address,
                         outcome.KitError.value_or("no answer"));
        caller.Fail("no_internet_connection", outcome.Status);
    } else if (outcome.Status == StatusOk && !outcome.KitError) {
        DeliverAnswer(outcome.Text, onAnswer, caller);
    } else {
        const std::string reason = outcome.KitError.value_or(engine::Format("Unexpected status {0}", outcome.Status));
        caller.Fail(outcome.Text, outcome.Status, reason);
        Logger::Error("Web error: {0}: {1}", caller.Address, reason);
    }
}

void EndUpload(const TransferOutcome& outcome, const std::function<void(bool)>& onSuccess,
               const TransferCaller& caller) {
    const auto fail = [&](const std::string& message) {
        caller.Fail(message, outcome.Status);
        Logger::Error("Upload error: {0}: {1}", caller.Address, message);
    };
    if (outcome.KitError || outcome.Status < StatusOk || outcome.Status > LastGoodStatus)
        return fail(outcome.KitError.value_or(""));
    try {
        const bool isAccepted = outcome.Text.empty() || engine::ReadJson<bool>(outcome.Text);
        if (onSuccess) onSuccess(isAccepted);
    } catch (const std::exception& error) { fail(error.what()); }
}

}    // namespace

WebService::WebService(std::shared_ptr<const Net::NetSettings> settings)
    : _webClient(std::make_shared<Net::PlatformWebClient>(std::move(settings))) {}

std::string WebService::GetHttpHost() const { return Web::EnvironmentExtension::BaseUrl(BuildInfo::Environment); }

std::shared_ptr<WebService::Transfer> WebService::MakeTransfer(const WebRequest& request) const {
    WebUrlBuilder url = request.GetUrlBuilder(GetHttpHost());
    if (request.ParameterEncoding() == ParameterEncoding::JsonEncode) {
        auto transfer =
            _webClient->CreateRequest(KitMethod(request), url.Build(), engine::ToBytes(request.ToJsonString()));
        transfer->Headers()["Content-Type"] = "application/json";
        return transfer;
    }
    if (request.Method() != HttpMethod::Get) return _webClient->CreateRequest(url.Build(), request.GetParameters());
    return _webClient->CreateRequest(url.AddParameters(request.GetParameters()).Build(), Net::WebMethod::Get);
}

void WebService::AddWebToken(const WebRequest& request, Transfer& transfer) const {
    if (!_webToken.empty() && request.ShouldSendWebToken()) transfer.Headers()["token"] = _webToken;
}

void WebService::Send(const std::shared_ptr<WebRequest>& request, std::function<void(const std::string&)> onAnswer,
                      Failure onFailure, engine::TimeSpan timeOut) {
    const auto transfer = MakeTransfer(*request);
    AddWebToken(*request, *transfer);
    transfer->SetTimeoutTimeSpan(timeOut);
    const TransferCaller caller{WebLogMask::Address(transfer->Url()), request->ShouldLogResponse(),
                                std::move(onFailure)};
    RunTransfer(*request, *transfer, caller.Address,
                [caller, onAnswer = std::move(onAnswer)](const TransferOutcome& outcome) {
                    EndRequest(outcome, onAnswer, caller);
                });
}

void WebService::UploadFileAsync(const std::shared_ptr<UploadFileRequest>& request, std::function<void(bool)> onSuccess,
                                 Failure onFailure) {
    const auto transfer = _webClient->CreateRequest(KitMethod(*request), request->EndPoint(), request->Payload());
    transfer->SetTimeoutTimeSpan(UploadTimeOut);
    transfer->Headers()["Content-Type"] = request->ContentType();
    AddWebToken(*request, *transfer);
    const TransferCaller caller{WebLogMask::UploadAddress(transfer->Url()), /*IsLogged=*/true, std::move(onFailure)};
    RunTransfer(*request, *transfer, caller.Address,
                [caller, onSuccess = std::move(onSuccess)](const TransferOutcome& outcome) {
                    EndUpload(outcome, onSuccess, caller);
                });
}

}    // namespace Tessaro
