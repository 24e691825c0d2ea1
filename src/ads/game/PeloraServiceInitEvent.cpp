/*
 * Reads the token and the id stored for the login type when executed, and starts the ads only if
 * neither is empty; otherwise it does nothing.
 */
#include "ads/game/PeloraServiceInitEvent.h"

namespace Tessaro {

PeloraServiceInitEvent::PeloraServiceInitEvent(IServiceLocator& locator, LoginType loginType)
    : _peloraService(locator.Require<IPeloraService>()), _loginType(loginType) {}

void PeloraServiceInitEvent::Execute() {
    const std::string token = _peloraService->GetKeshTokenPref(_loginType);
    const std::string keshId = _peloraService->GetKeshPref(_loginType);
    if (!token.empty() && !keshId.empty()) _peloraService->InitPelora(token, keshId);
}

}    // namespace Tessaro
