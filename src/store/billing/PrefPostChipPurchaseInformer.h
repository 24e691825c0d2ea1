#pragma once
#include <memory>

#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "store/billing/IPostChipPurchaseInformer.h"

namespace Tessaro {

struct IRequestService;

// Remembers in the engine's preferences that the balance must be asked for.
class PrefPostChipPurchaseInformer : public IPostChipPurchaseInformer, public IDisposable {
public:
    explicit PrefPostChipPurchaseInformer(IServiceLocator& locator);

    void SendChipPurchaseSuccess() override;
    void Dispose() override;

private:
    void SetWillNotify(bool willNotify);
    void NotifyIfNecessary() const;

    const std::shared_ptr<IRequestService> _requestService;
    bool _willNotify;
    engine::Subscription _onAuthResult, _onUserInfoChanged;
};

}    // namespace Tessaro
