#include "app/contexts/LoginContext.h"

#include "app/Register.h"
#include "lobby/feedback/FeedbackController.h"
#include "shell/assets/AssetLoadingService.h"
#include "web_api/age_gate/AgeGateController.h"
#include "web_api/data_rights/BanPopupController.h"
#include "web_api/data_rights/ClosedAccountControllers.h"
#include "web_api/data_rights/GdprPopupController.h"
#include "web_api/login/screen/LoginController.h"
#include "web_api/terms/LegalController.h"

namespace Tessaro {

std::shared_ptr<IServiceLocator> LoginContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Login, masterLocator);
    Register<AssetLoadingService, IAssetLoadingService>(*locator);
    return locator;
}

LoginContext::LoginContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {
    Make<FeedbackController, IFeedbackController>(/*isAuthenticated=*/false);
    Make<LegalController, ILegalController>();
    Make<BanPopupController, IBanPopupController>();
    Make<DeleteRequestPopupController, IDeleteRequestPopupController>();
    Make<SuspendedPopupController, ISuspendedPopupController>();
    Make<AgeGateController, IAgeGateController>();
    Make<GdprPopupController, IGdprPopupController>();
}

// The login screen is shown, but not put on the stack, so the back key never reaches it.
std::optional<engine::Task<>> LoginContext::ShowMain() {
    return Make<LoginController, ILoginController>()->Show(nullptr);
}

}    // namespace Tessaro
