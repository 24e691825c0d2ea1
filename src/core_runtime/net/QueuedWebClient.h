#pragma once
#include <deque>

#include "core_runtime/net/NetStatusBase.h"
#include "core_runtime/net/WebClientBase.h"

namespace Vantor::Core::Net {

// Sends requests through another client, a few at a time, and waits a while for the network. Main thread only.
class QueuedWebClient : public WebClientBase {
public:
    using DelayedWebRequest = std::function<void(bool givenUp)>;
    static constexpr std::size_t MaxRequestQueueSize = 256;

    QueuedWebClient(std::shared_ptr<WebClientBase> wrappedClient, std::shared_ptr<NetStatusBase> netStatus,
                    std::shared_ptr<const NetSettings> settings,
                    std::shared_ptr<Util::ThreadDispatcherBase> threadDispatcher);

    // Queues a function that sends a request by itself. It isn't counted among the concurrent requests.
    bool QueueDelayedRequest(DelayedWebRequest requestFunc);

    // These three forward to the wrapped client.
    std::string EncodeForm(const Parameters& parameters) const override;
    const Hook& RewriteHook() const override;
    void SetRewriteHook(Hook hook) override;

    void Dispose() override;    // the queued requests fail

private:
    class QueuedRequest;
    struct RequestQueueItem {
        std::shared_ptr<QueuedRequest> Request;
        DelayedWebRequest RequestFunc;    // of an item without a request
    };

    std::shared_ptr<WebRequestBase> MakeRequest(const std::string& url, WebMethod method) override;
    std::shared_ptr<QueuedWebClient> Self() { return std::static_pointer_cast<QueuedWebClient>(shared_from_this()); }
    bool Schedule(RequestQueueItem item);    // false when the queue is full
    void PumpQueue();
    void WaitForInternet();
    void Start(const std::shared_ptr<QueuedRequest>& request);
    void Purge(const std::string& reason);

    const std::shared_ptr<WebClientBase> _wrappedClient;
    const std::shared_ptr<NetStatusBase> _netStatus;
    const std::shared_ptr<const NetSettings> _settings;
    const std::shared_ptr<Util::ThreadDispatcherBase> _threadDispatcher;
    std::deque<RequestQueueItem> _requestQueue;
    int _activeRequests = 0;
    bool _waitingForInternet = false, _pumpingQueue = false;
};

}    // namespace Vantor::Core::Net
