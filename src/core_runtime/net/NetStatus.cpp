#include "core_runtime/net/NetStatus.h"

#include "core_runtime/results/Preconditions.h"
#include "engine/base/text.h"

namespace Vantor::Core::Net {

using engine::Reachability;

NetStatus::NetStatus(std::shared_ptr<WebClientBase> webClient,
                     std::shared_ptr<Util::ThreadDispatcherBase> threadDispatcher,
                     std::shared_ptr<const NetSettings> settings)
    : NetStatusBase(std::move(settings), threadDispatcher), _webClient(std::move(webClient)) {
    const bool hasClient = ErrorHandling::Preconditions::NotNull(_webClient, "webClient");
    if (!ErrorHandling::Preconditions::NotNull(threadDispatcher, "threadDispatcher") || !hasClient) return;
    _onRequestStarted = _webClient->OnRequestStarted.Subscribe(
        [this](const auto& args) { NotifyRequestStarted(args.Request->TimeoutTimeSpan()); });
    _onSuccess = _webClient->OnSuccess.Subscribe([this](const auto& args) { NotifyRequestSuccess(args); });
    _onError = _webClient->OnError.Subscribe([this](const auto& args) { HandleOnError(args); });
}

void NetStatus::HandleOnError(const WebRequestEventArgs& args) {
    using enum WebError;
    const auto error = args.Result->ErrorInfo();
    const WebError kind = error->Error.ErrorType;
    const auto says = [&](std::string_view text) { return error->Message.find(text) != std::string::npos; };
    const bool hasNoNetwork =
        kind == NoInternet || kind == NoDns || kind == Timeout || kind == ProgressTimeout || kind == SslError ||
        (kind == UnknownError && (says("Cannot connect to destination host") || says("No Internet Connection")));
    if (hasNoNetwork) NotifyRequestError();
    else NotifyRequestSuccess(args);
}

engine::Task<> NetStatus::ActiveCheck() {
    bool hasSucceeded = false;
    try {
        const std::string address = "https://" + engine::ToUpper(_settings->ActiveCheckUrl) + "/";
        if (const auto request = _webClient ? _webClient->CreateRequest(address, WebMethod::Get) : nullptr) {
            request->SetTimeoutTimeSpan(_settings->ActiveCheckTimeoutTimeSpan);
            const auto answer = request->Send();
            const WebResult result = co_await answer;
            request->Dispose();
            const int status = result.Response ? result.Response->Status() : -1;
            hasSucceeded = result.IsSuccessful() && (status == 200 || status == 0);
        }
    } catch (...) { engine::ReportException(); }
    if (IsLive()) SetIsOnline(hasSucceeded && !ForceFailPeriodicCheck);
}

void NetStatus::Dispose() {
    if (!_onError) return NetStatusBase::Dispose();
    _onRequestStarted.Cancel();
    _onSuccess.Cancel();
    _onError.Cancel();
    SetIsOnline(false);
    NetStatusBase::Dispose();
}

ReachabilityNetStatus::ReachabilityNetStatus(ReachabilityFunc internetReachabilityFunc,
                                             std::shared_ptr<const NetSettings> settings,
                                             std::shared_ptr<Util::ThreadDispatcherBase> threadDispatcher)
    : NetStatusBase(std::move(settings), std::move(threadDispatcher))
    , _internetReachabilityFunc(
          ErrorHandling::Preconditions::NotNull(internetReachabilityFunc, "internetReachabilityFunc")
              ? std::move(internetReachabilityFunc)
              : [] { return Reachability::None; }) {}

void ReachabilityNetStatus::SetReachability(engine::Reachability value) {
    if (!IsLive()) return;
    const auto before = std::exchange(_reachability, value);
    SetIsOnline(value != Reachability::None);
    if (value == before) return;
    if (value == Reachability::None) LostReachability.RaiseGuarded();
    else if (value == Reachability::Carrier) GainedCarrierDataNet.RaiseGuarded();
    else GainedLocalAreaNet.RaiseGuarded();
}

bool ReachabilityNetStatus::GetLatestOnlineStatus() {
    if (!IsLive()) return false;
    if (!_monitoring) SetIsOnline(_internetReachabilityFunc() != Reachability::None);
    return IsOnline();
}

engine::Task<> ReachabilityNetStatus::ActiveCheck() {
    SetReachability(_internetReachabilityFunc());
    return engine::Task<>::Done();
}

void ReachabilityNetStatus::StartPeriodicCheck() {
    if (IsLive() && !std::exchange(_monitoring, true)) NetStatusBase::StartPeriodicCheck();
}

void ReachabilityNetStatus::StopPeriodicCheck() {
    if (IsLive() && std::exchange(_monitoring, false)) NetStatusBase::StopPeriodicCheck();
}

}    // namespace Vantor::Core::Net
