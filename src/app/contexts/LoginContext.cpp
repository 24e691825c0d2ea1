#include "app/contexts/LoginContext.h"

#include "app/Register.h"
#include "shell/assets/AssetLoadingService.h"

namespace Tessaro {

std::shared_ptr<IServiceLocator> LoginContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Login, masterLocator);
    Register<AssetLoadingService, IAssetLoadingService>(*locator);
    return locator;
}

LoginContext::LoginContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {}

std::optional<engine::Task<>> LoginContext::ShowMain() { return {}; }

}    // namespace Tessaro
