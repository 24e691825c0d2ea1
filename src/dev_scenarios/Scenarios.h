#pragma once
#include "dev_scenarios/harness/ScenarioList.h"

namespace dev_scenarios {

ScenarioList AllScenarios();

void AddTableSimulations(ScenarioList& list);
void AddDrawSimulations(ScenarioList& list);
void AddVisitSimulations(ScenarioList& list);
void AddMenuWalkthroughs(ScenarioList& list);
void AddLoyaltyWalkthroughs(ScenarioList& list);
void AddBonusWalkthroughs(ScenarioList& list);
void AddTableWalkthroughs(ScenarioList& list);

}    // namespace dev_scenarios
