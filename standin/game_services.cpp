#include "standin/game_services.h"

#include "standin/campaigns.h"
#include "standin/notification_services.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator& locator) {
    using namespace Tessaro;
    locator.AddPlaceholder<ICampaignManager>(std::make_shared<NoCampaigns>());
    locator.AddPlaceholder<IDeepLinkService>(std::make_shared<DeepLinks>());
}

}    // namespace standin
