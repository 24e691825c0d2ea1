#include "shell/contexts/login/LoginContext.h"

namespace Tessaro {

std::shared_ptr<IServiceLocator> LoginContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    return std::make_shared<ContextServiceLocator>(ContextInitializerType::Login, masterLocator);
}

LoginContext::LoginContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {}

std::optional<engine::Task<>> LoginContext::ShowMain() { return {}; }

}  // namespace Tessaro
