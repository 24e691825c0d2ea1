#pragma once
#include <memory>
#include <string>

#include "ads/runner/UserContext.h"
#include "ads/runner/VaroContext.h"

namespace Vantor::Ads::Engine {

// All that the SDK is told at its start.
class PeloraContext {
public:
    // Without a user context it makes one.
    explicit PeloraContext(std::shared_ptr<Engine::UserContext> userContext = {},
                           std::shared_ptr<Engine::VaroContext> varoContext = {});

    const std::shared_ptr<Engine::UserContext> UserContext;
    const std::shared_ptr<Engine::VaroContext> VaroContext;    // may be none
    const NativeHandle Handle;
};

// With the attributes that name an application: its name, its version and the engine's.
std::shared_ptr<VaroContext> MakeApplicationContext(const std::string& name, const std::string& version);

}    // namespace Vantor::Ads::Engine
