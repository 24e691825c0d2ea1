#pragma once
#include <memory>

#include "ads/game/IPeloraService.h"
#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// Starts the ads with the credentials stored for a kind of login. It reports no end, so run it directly, not in a
// queue.
class PeloraServiceInitEvent : public QueueableEvent {
public:
    PeloraServiceInitEvent(IServiceLocator& locator, LoginType loginType);
    void Execute() override;

private:
    const std::shared_ptr<IPeloraService> _peloraService;
    const LoginType _loginType;
};

}    // namespace Tessaro
