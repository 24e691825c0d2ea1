#pragma once
#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class IWebService;
struct SessionModel;

// Asks the backend, once in a process, whether this build is too old. Success means that it is.
class ForcedUpdateEvent : public QueueableEvent {
public:
    explicit ForcedUpdateEvent(IServiceLocator& locator);
    void Execute() override;

private:
    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<SessionModel> _sessionModel;
};

}    // namespace Tessaro
