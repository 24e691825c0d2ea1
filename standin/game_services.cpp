#include "standin/game_services.h"

#include "standin/social_services.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator& locator) {
    using namespace Tessaro;
    locator.AddPlaceholder<ITournamentTimeManager>(std::make_shared<TournamentClock>());
}

}    // namespace standin
