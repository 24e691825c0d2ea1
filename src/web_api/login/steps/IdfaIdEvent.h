#pragma once
#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// For platforms that hand out the advertising id on request.
struct IIdfaIdService {
    virtual ~IIdfaIdService() = default;
    engine::Event<> OnIdfaIdFetched;
    virtual void FetchIdfaId() = 0;
};

// Completes once the advertising id is known. The login doesn't wait for it.
class IdfaIdEvent : public QueueableEvent {
public:
    explicit IdfaIdEvent(IServiceLocator& locator)
        : _idfaIdService(locator.Require<IIdfaIdService>())
        , _onFetched(_idfaIdService->OnIdfaIdFetched.Subscribe([this] { OnEventCompleted(); })) {}
    void Execute() override { _idfaIdService->FetchIdfaId(); }

private:
    const std::shared_ptr<IIdfaIdService> _idfaIdService;
    const engine::Subscription _onFetched;
};

}    // namespace Tessaro
