/*
 * Creates the native context for the ads SDK from a user context and an optional attribute
 * context, and makes the attribute set that names the application.
 */
#include "ads/runner/PeloraContext.h"

#include "engine/device/device.h"

namespace Vantor::Ads::Engine {

// Handle is built from the members, not the parameters, which have been moved from by then. This
// relies on Handle being declared last.
PeloraContext::PeloraContext(std::shared_ptr<Engine::UserContext> userContext,
                             std::shared_ptr<Engine::VaroContext> varoContext)
    : UserContext(userContext ? std::move(userContext) : std::make_shared<Engine::UserContext>())
    , VaroContext(std::move(varoContext))
    , Handle(NativeInterface::CreatePeloraContext(UserContext->Handle,
                                                  VaroContext ? VaroContext->Handle : NativeHandle::Zero)) {}

std::shared_ptr<VaroContext> MakeApplicationContext(const std::string& name, const std::string& version) {
    const auto context = std::make_shared<VaroContext>();
    context->AddAttribute("name", name);
    context->AddAttribute("version", version);
    context->AddAttribute("engine_version", engine::device.engineVersion);
    return context;
}

}    // namespace Vantor::Ads::Engine
