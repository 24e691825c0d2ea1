#pragma once
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

// Makes what lives as long as the program. A constructor finds only what was registered before it: the order matters.
class CommonContextInitializer : public IContextInitializer {
public:
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;
};

}  // namespace Tessaro
