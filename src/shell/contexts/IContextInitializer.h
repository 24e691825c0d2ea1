#pragma once
#include <functional>
#include <map>
#include <memory>

#include "shell/contexts/ContextType.h"
#include "shell/contexts/IContext.h"
#include "shell/locator/ServiceLocator.h"

namespace Tessaro {

using MasterServiceLocator = Meridane::ServiceLocating::DictionaryServiceLocator<ContextInitializerType>;
using ContextServiceLocator = Meridane::ServiceLocating::ContextBoundServiceLocator<ContextInitializerType>;

// Registers the services of one environment, and gives the locator as seen from there.
struct IContextInitializer {
    virtual ~IContextInitializer() = default;
    virtual std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) = 0;
};

// What the transition manager has to know of an environment.
struct ContextMaker {
    std::shared_ptr<IContextInitializer> Initializer;
    std::function<std::shared_ptr<IContext>(const std::shared_ptr<IServiceLocator>& serviceLocator)> MakeContext;
};
using ContextMakers = std::map<ContextInitializerType, ContextMaker>;

}    // namespace Tessaro
