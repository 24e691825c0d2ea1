#include "dev_scenarios/harness/ScenarioList.h"

namespace dev_scenarios {

ScenarioList ScenarioList::Called(const std::string& name) const {
    ScenarioList found;
    for (ScenarioClass each : _classes) {
        std::erase_if(each.scenarios, [&](const ScenarioClass::Entry& scenario) {
            return name != each.name && name != scenario.name && each.name + "." + name != scenario.name;
        });
        if (!each.scenarios.empty()) found._classes.push_back(std::move(each));
    }
    return found;
}

std::string ScenarioList::Names() const {
    std::string names;
    for (const ScenarioClass& each : _classes)
        for (const ScenarioClass::Entry& scenario : each.scenarios) names += scenario.name + "\n";
    return names;
}

}    // namespace dev_scenarios
