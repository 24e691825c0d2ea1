#pragma once
#include "shell/contexts/BaseContext.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

struct GameContextInitializer : IContextInitializer {
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;
};

// At a table, playing or watching.
class GameContext : public BaseContext {
public:
    explicit GameContext(std::shared_ptr<IServiceLocator> serviceLocator);
    std::optional<engine::Task<>> ShowMain() override;
};

}  // namespace Tessaro
