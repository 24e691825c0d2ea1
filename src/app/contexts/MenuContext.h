#pragma once
#include "app/contexts/BaseContext.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

struct MenuContextInitializer : IContextInitializer {
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;
};

// Between two tables: the home screen and all that opens from there. The constructor is the list of its steps, in
// their order; what a step makes stands in its feature's file of app/menu.
class MenuContext : public BaseContext {
public:
    explicit MenuContext(std::shared_ptr<IServiceLocator> serviceLocator);
    std::optional<engine::Task<>> ShowMain() override;

    using BaseContext::Make, BaseContext::ServiceLocator;    // for the steps

private:
    engine::Task<> ShowHome();
};

}    // namespace Tessaro
