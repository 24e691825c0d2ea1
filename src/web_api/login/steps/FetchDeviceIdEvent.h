#pragma once
#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/device/IDeviceIdService.h"

namespace Tessaro {

// Completes once the device's id is known. It never fails.
class FetchDeviceIdEvent : public QueueableEvent {
public:
    explicit FetchDeviceIdEvent(IServiceLocator& locator) : _fetcher(locator.Require<IDeviceIdFetcherService>()) {}

    void Execute() override {
        _onFetched = _fetcher->OnFetchCompleted.Subscribe([this] {
            _onFetched.Cancel();
            OnEventCompleted();
        });
        _fetcher->FetchDeviceId();
    }

private:
    const std::shared_ptr<IDeviceIdFetcherService> _fetcher;
    engine::Subscription _onFetched;
};

}    // namespace Tessaro
