#pragma once
#include <ostream>
#include <string>
#include <vector>

#include "dev_scenarios/harness/ScenarioList.h"

// Both write a line for each scenario, "passed NAME" or "FAILED NAME: reason", then "N passed, N failed", and say
// whether all have passed.
namespace dev_scenarios {

// Plays them in this process, one after the other. A scenario fails by a failed expectation or precondition, an
// exception, an error on the console, or a timeout.
bool PlayScenarios(const ScenarioList& list, Stage& stage, std::ostream& report);

// Plays each class in a process of its own, several at a time: `program --scenario CLASS --unattended OPTIONS`.
bool PlayScenariosApart(const ScenarioList& list, const std::string& program, const std::vector<std::string>& options,
                        std::ostream& report);

}    // namespace dev_scenarios
