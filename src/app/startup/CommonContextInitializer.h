#pragma once
#include "engine/base/event.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

// Makes what lives as long as the program. A constructor finds only what was registered before it: the order matters.
// What a step builds stands in its feature's file of this folder. This object has to live as long, too.
class CommonContextInitializer : public IContextInitializer {
public:
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;

private:
    engine::Subscription _reportedLines;
};

}    // namespace Tessaro
