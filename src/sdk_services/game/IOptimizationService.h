#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/event.h"
#include "engine/json/json_types.h"
#include "sdk_services/varo/VaroAssignmentResult.h"

namespace Tessaro {

using Vantor::Orvik::Services::Varo::VaroAssignmentResult;
using Vantor::Orvik::Services::Varo::VaroEventType;

// The experiments that the player takes part in.
struct IOptimizationService {
    virtual ~IOptimizationService() = default;
    engine::Event<> OnAssignmentsReady;    // after every attempt, failed ones too
    virtual void StartService() = 0;
    virtual void RestartService() = 0;
    // Null for an experiment that the player isn't in.
    virtual std::shared_ptr<const VaroAssignmentResult> GetAssignment(std::string_view assignmentName) const = 0;
    virtual void LogEvent(const std::string& experiment, VaroEventType type,
                          const engine::JsonMap<std::string>& variables) = 0;

    // Parts of an assignment; null for an experiment that the player isn't in.
    std::optional<std::string> GetVariantForExperiment(std::string_view name) const;
    std::optional<VaroAssignmentResult::VariableMap> GetVariablesForExperiment(std::string_view name) const;
    std::optional<std::string> GetVariableValueForExperiment(std::string_view name, std::string_view variable) const;
};

}    // namespace Tessaro
