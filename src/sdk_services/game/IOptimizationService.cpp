/*
 * Cuts single parts out of the assignment that GetAssignment returns, and turns a missing one into
 * null.
 */
#include "sdk_services/game/IOptimizationService.h"

namespace Tessaro {

// An empty variant counts as no assignment, so a caller never gets an empty string.
std::optional<std::string> IOptimizationService::GetVariantForExperiment(std::string_view name) const {
    const auto assignment = GetAssignment(name);
    return assignment && !assignment->Variant.empty() ? std::optional(assignment->Variant) : std::nullopt;
}

std::optional<VaroAssignmentResult::VariableMap> IOptimizationService::GetVariablesForExperiment(
    std::string_view name) const {
    const auto assignment = GetAssignment(name);
    return assignment && !assignment->Variant.empty() ? std::optional(assignment->Variables) : std::nullopt;
}

std::optional<std::string> IOptimizationService::GetVariableValueForExperiment(std::string_view name,
                                                                               std::string_view variable) const {
    // The variant isn't checked here: if it is empty and a variable "a" is "1", this gives "1",
    // while GetVariablesForExperiment gives null.
    const auto assignment = GetAssignment(name);
    if (!assignment) return {};
    const auto found = assignment->Variables.find(variable);
    return found == assignment->Variables.end() ? std::nullopt : std::optional(found->second);
}

}    // namespace Tessaro
