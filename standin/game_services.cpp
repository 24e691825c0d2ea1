#include "standin/game_services.h"

#include "standin/campaigns.h"
#include "standin/social_services.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator& locator) {
    using namespace Tessaro;
    locator.AddPlaceholder<ICampaignManager>(std::make_shared<NoCampaigns>());
    locator.AddPlaceholder<ITournamentTimeManager>(std::make_shared<TournamentClock>());
}

}    // namespace standin
