#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "shell/contexts/IContext.h"
#include "shell/contexts/ITransitionManager.h"

namespace Tessaro::Test::PlayMode {

// Gives scenarios the running client's services.
class IntegrationTestContainer : public engine::Component {
public:
    void Initialize(std::shared_ptr<IServiceLocator> serviceLocator) {
        ServiceLocator = std::move(serviceLocator);
        TransitionManager = ServiceLocator->Require<ITransitionManager>();
        _onContextChanged =
            TransitionManager->OnContextChanged.Subscribe([this](IContext& context) { Context = &context; });
    }

    std::shared_ptr<IServiceLocator> ServiceLocator;
    std::shared_ptr<ITransitionManager> TransitionManager;
    ContextLink Context;    // the one opened last; none on the first login screen

private:
    engine::Subscription _onContextChanged;
};

}    // namespace Tessaro::Test::PlayMode
