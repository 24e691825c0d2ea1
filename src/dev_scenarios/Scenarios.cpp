#include "dev_scenarios/Scenarios.h"

namespace dev_scenarios {

ScenarioList AllScenarios() {
    ScenarioList list;
    AddTableSimulations(list);
    AddDrawSimulations(list);
    AddVisitSimulations(list);
    AddTableWalkthroughs(list);
    AddLoyaltyWalkthroughs(list);
    AddMenuWalkthroughs(list);
    AddBonusWalkthroughs(list);
    return list;
}

}    // namespace dev_scenarios
