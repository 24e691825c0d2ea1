#pragma once
#include <map>

#include "sdk_services/game/IOptimizationService.h"

namespace fakes {

class Experiments : public Tessaro::IOptimizationService {
public:
    std::map<std::string, Tessaro::VaroAssignmentResult::VariableMap, std::less<>> variables;    // by experiment
    mutable int asked = 0;

    void StartService() override {}
    void RestartService() override {}
    std::shared_ptr<const Tessaro::VaroAssignmentResult> GetAssignment(std::string_view name) const override {
        ++asked;
        const auto found = variables.find(name);
        if (found == variables.end()) return nullptr;
        return std::make_shared<Tessaro::VaroAssignmentResult>(found->first, "A", found->second, std::nullopt);
    }
    void LogEvent(const std::string&, Tessaro::VaroEventType, const engine::JsonMap<std::string>&) override {}
};

}    // namespace fakes
