#include "standin/game_services.h"

#include "standin/notification_services.h"
#include "standin/social_services.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator& locator) {
    using namespace Tessaro;
    locator.AddPlaceholder<IDeepLinkService>(std::make_shared<DeepLinks>());
    locator.AddPlaceholder<ITournamentTimeManager>(std::make_shared<TournamentClock>());
}

}    // namespace standin
