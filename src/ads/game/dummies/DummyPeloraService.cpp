/*
 * Answers that no video is ready, emptying the funnel id so that no old value is left in it, and
 * logs operations by name.
 */
#include "ads/game/dummies/DummyPeloraService.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

bool DummyPeloraService::IsRewardedAdAvailable(std::string& funnelId) const {
    funnelId.clear();
    return false;
}

void DummyPeloraService::Log(const char* operation) { Logger::Info("[DummyPeloraService]::{0}:", operation); }

}    // namespace Tessaro
