#pragma once
#include "engine/base/event.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

// Makes the services and models that live as long as the program, as this object must. A constructor finds only what
// was registered before it: the order matters. Each step is defined in its feature's file of this folder.
class CommonContextInitializer : public IContextInitializer {
public:
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;

private:
    engine::Subscription _reportedLines;
};

}    // namespace Tessaro
