#include "standin/game_services.h"

#include "standin/campaigns.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator& locator) {
    using namespace Tessaro;
    locator.AddPlaceholder<ICampaignManager>(std::make_shared<NoCampaigns>());
}

}    // namespace standin
