#include "app/contexts/LoginContext.h"

#include "shell/assets/AssetLoadingService.h"

namespace Tessaro {

std::shared_ptr<IServiceLocator> LoginContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Login, masterLocator);
    locator->Add<IAssetLoadingService>(std::make_shared<AssetLoadingService>());
    return locator;
}

LoginContext::LoginContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {}

std::optional<engine::Task<>> LoginContext::ShowMain() { return {}; }

}    // namespace Tessaro
