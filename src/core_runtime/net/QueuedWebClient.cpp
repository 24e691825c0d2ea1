#include "core_runtime/net/QueuedWebClient.h"

#include "core_runtime/results/Preconditions.h"
#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Core::Net {

using engine::Task;

// Takes the place of a request of the wrapped client in the queue.
class QueuedWebClient::QueuedRequest : public WebRequestBase {
public:
    QueuedRequest(std::weak_ptr<QueuedWebClient> webClient, const std::shared_ptr<WebRequestBase>& wrapped)
        : WebRequestBase(wrapped)
        , _webClient(std::move(webClient))
        , _wrapped(wrapped)
        , _onStarted(wrapped->OnRequestStarted.Subscribe([this](auto&) { RaiseStarted(); }))
        , _onSuccess(wrapped->OnSuccess.Subscribe(
              [this](const auto& args) { RaiseEnded(args.Result->For(shared_from_this())); }))
        , _onError(wrapped->OnError.Subscribe(
              [this](const auto& args) { RaiseEnded(args.Result->For(shared_from_this())); })) {}

    Task<WebResult> Send() override {
        const auto client = _webClient.lock();
        if (_disposed || !client) return Task<WebResult>::From(Failure("QueuedRequest is disposed"));
        if (_sending) return _sending->Task();
        const auto task = _sending.emplace().Task();
        if (!client->Schedule({std::static_pointer_cast<QueuedRequest>(shared_from_this()), /*RequestFunc=*/nullptr}))
            Fail("QueuedRequest is overflown");
        return task;
    }

    // Called when its turn has come. `done` is called after those who wait for the request.
    void SendWrapped(std::function<void()> done) {
        const auto self = std::static_pointer_cast<QueuedRequest>(shared_from_this());
        const auto sent = Tasks::QueloExtensions::Callback(Task<>::Done(), [self] {    // may throw
            return self->_wrapped->Send();
        });
        sent.WhenDone([self, sent, done = std::move(done)] {
            self->End([&](const auto& sending) {
                if (sent.IsCompleted()) sending.SetResult(sent.Result().For(self));
                else sending.SetFrom(sent);
            });
            done();
        });
    }
    void Fail(const std::string& reason) {
        End([&](const auto& sending) { sending.SetResult(Failure(reason)); });
    }

    bool HasSent() const override { return _wrapped->HasSent(); }
    engine::TimeSpan AgeTimeSpan() const override { return _wrapped->AgeTimeSpan(); }
    float Progress() const override { return _wrapped->Progress(); }
    float UploadProgress() const override { return _wrapped->UploadProgress(); }
    void Dispose() override {
        _disposed = true;
        _wrapped->Dispose();
    }

private:
    WebResult Failure(const std::string& reason) {
        return WebResult(shared_from_this(), /*response=*/nullptr, /*isRetryable=*/true, WebError::UnknownError,
                         reason);
    }
    template <class Tell> void End(Tell tell) {
        _disposed = true;
        if (const auto sending = std::exchange(_sending, {})) tell(*sending);
    }

    const std::weak_ptr<QueuedWebClient> _webClient;
    const std::shared_ptr<WebRequestBase> _wrapped;
    std::optional<engine::TaskSource<WebResult>> _sending;
    bool _disposed = false;
    const engine::Subscription _onStarted, _onSuccess, _onError;
};

QueuedWebClient::QueuedWebClient(std::shared_ptr<WebClientBase> wrappedClient, std::shared_ptr<NetStatusBase> netStatus,
                                 std::shared_ptr<const NetSettings> settings,
                                 std::shared_ptr<Util::ThreadDispatcherBase> threadDispatcher)
    : _wrappedClient(std::move(wrappedClient))
    , _netStatus(std::move(netStatus))
    , _settings(std::move(settings))
    , _threadDispatcher(std::move(threadDispatcher)) {
    using namespace ErrorHandling;
    const bool hasClient = Preconditions::NotNull(_wrappedClient, "wrappedClient"),
               hasSettings = Preconditions::NotNull(_settings, "settings");
    if (!Preconditions::NotNull(_netStatus, "netStatus") || !hasClient || !hasSettings) WebClientBase::Dispose();
}

std::string QueuedWebClient::EncodeForm(const Parameters& parameters) const {
    return _wrappedClient ? _wrappedClient->EncodeForm(parameters) : WebClientBase::EncodeForm(parameters);
}

const WebClientBase::Hook& QueuedWebClient::RewriteHook() const {
    return _wrappedClient ? _wrappedClient->RewriteHook() : WebClientBase::RewriteHook();
}

void QueuedWebClient::SetRewriteHook(Hook hook) {
    if (_wrappedClient) _wrappedClient->SetRewriteHook(std::move(hook));
}

std::shared_ptr<WebRequestBase> QueuedWebClient::MakeRequest(const std::string& url, WebMethod method) {
    const auto wrapped = _wrappedClient->CreateRequest(url, method);
    return wrapped ? std::make_shared<QueuedRequest>(Self(), wrapped) : nullptr;
}

bool QueuedWebClient::QueueDelayedRequest(DelayedWebRequest requestFunc) {
    return IsLive() && ErrorHandling::Preconditions::NotNull(requestFunc, "requestFunc") &&
           Schedule({/*Request=*/nullptr, std::move(requestFunc)});
}

bool QueuedWebClient::Schedule(RequestQueueItem item) {
    const bool hasRoom = _requestQueue.size() < MaxRequestQueueSize;
    if (hasRoom) _requestQueue.push_back(std::move(item));
    PumpQueue();
    return hasRoom;
}

void QueuedWebClient::PumpQueue() {
    if (_pumpingQueue) return;
    const auto self = Self();    // a callback may release the client
    _pumpingQueue = true;
    while (!_requestQueue.empty() && _netStatus->IsOnline() && _activeRequests < _settings->MaxConcurrentRequests) {
        const auto item = std::move(_requestQueue.front());
        _requestQueue.pop_front();
        try {
            if (item.Request) Start(item.Request);
            else item.RequestFunc(false);
        } catch (...) { engine::ReportException(); }
    }
    _pumpingQueue = false;
    if (!_netStatus->IsOnline() && !_waitingForInternet) WaitForInternet();
}

void QueuedWebClient::Start(const std::shared_ptr<QueuedRequest>& request) {
    ++_activeRequests;
    request->SendWrapped([weak = std::weak_ptr(Self()), request] {
        request->Dispose();
        const auto client = weak.lock();
        if (!client) return;
        --client->_activeRequests;
        client->PumpQueue();
    });
}

void QueuedWebClient::WaitForInternet() {
    const auto limit = _settings->WebQueueWaitForInternetTimeoutTimeSpan;
    if (limit == engine::TimeSpan::Zero()) return Purge("No Internet connection, failing immediately.");
    _waitingForInternet = true;
    const auto goOn = [weak = std::weak_ptr(Self()), limit](const Task<bool>&, bool) {
        const auto client = weak.lock();
        if (!client) return;
        client->_waitingForInternet = false;
        if (client->_netStatus->IsOnline()) client->PumpQueue();
        else client->Purge("No Internet connection after " + limit.ToText());
    };
    engine::ReportIfFails(
        Tasks::QueloExtensions::CallbackWithTimeout(_netStatus->WaitUntilOnline(), goOn, limit, _threadDispatcher));
}

void QueuedWebClient::Purge(const std::string& reason) {
    for (const auto& item : std::exchange(_requestQueue, {})) {
        if (!item.Request) {
            try {
                item.RequestFunc(true);
            } catch (...) { engine::ReportException(); }
            continue;
        }
        item.Request->Fail("Purging all web requests: " + reason);
        item.Request->Dispose();
    }
}

void QueuedWebClient::Dispose() {
    WebClientBase::Dispose();
    Purge("The QueuedWebClient is being disposed.");
}

}    // namespace Vantor::Core::Net
