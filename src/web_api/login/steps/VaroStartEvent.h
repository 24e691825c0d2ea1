#pragma once
#include "sdk_services/game/IOptimizationService.h"
#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Asks for the player's experiments, and succeeds after the first attempt, however that went.
class VaroStartEvent : public QueueableEvent {
public:
    explicit VaroStartEvent(IServiceLocator& locator) : _experiments(locator.Require<IOptimizationService>()) {}

    void Execute() override {
        _onReady = _experiments->OnAssignmentsReady.Subscribe([this] {
            _onReady.Cancel();
            OnEventSucceeded();
        });
        _experiments->StartService();
    }

private:
    const std::shared_ptr<IOptimizationService> _experiments;
    engine::Subscription _onReady;
};

}    // namespace Tessaro
