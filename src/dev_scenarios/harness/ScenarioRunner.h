#pragma once
#include <ostream>
#include <string>
#include <vector>

#include "dev_scenarios/harness/ScenarioList.h"

// Both write a line for each scenario, "passed NAME" or "FAILED NAME: reason", then "N passed, N failed", and say
// whether all have passed.
namespace dev_scenarios {

// Plays them in this process, one after the other. Beside a failed expectation, these fail a scenario: an exception
// wherever it is caught, a failed precondition, and the end of its time.
bool PlayScenarios(const ScenarioList& list, Stage& stage, std::ostream& report);

// Plays each class in a process of its own, several at a time: `program --scenario CLASS --unattended OPTIONS`.
bool PlayScenariosApart(const ScenarioList& list, const std::string& program, const std::vector<std::string>& options,
                        std::ostream& report);

}    // namespace dev_scenarios
