#pragma once
#include <map>
#include <optional>
#include <string>

#include "core_runtime/results/Result.h"
#include "engine/base/enum_names.h"

namespace Vantor::Orvik::Services::Varo {

enum class AssignmentError {
    Unknown = -1,
    InternalError = -2,
    ChannelAssignmentFailure = -3,
    ChannelNotFound = -4,
    UnableToCreateChannelController = -5,
    ExperimentDoesNotExist = -6,
    RequiredAttributesUnavailable = -7,
    PlatformNotFound = -8,
    ConfigurationNotFound = -9,
    VariantAssignmentFailure = -10,
    VariantNotFound = -11,
    DuroRecommendationFailure = -12,
    UnableToGenerateEventPayloadMessage = -13,
    UnableToGenerateEventPayloadMac = -14
};
const engine::EnumNames& NamesOf(AssignmentError);

enum class VaroEventType { View = 0, Result = 1 };

// Which variant of an experiment the player sees, and its settings. All is empty when the player is in none.
class VaroAssignmentResult : public Core::Util::Result<AssignmentError> {
public:
    using VariableMap = std::map<std::string, std::string, std::less<>>;

    VaroAssignmentResult(const std::string& experiment, const std::string& variant, const VariableMap& variables,
                         const std::optional<std::string>& payload);
    explicit VaroAssignmentResult(std::shared_ptr<Core::Util::ErrorInfo<AssignmentError>> error)
        : Result(std::move(error)) {}

    std::string Experiment, Variant;
    VariableMap Variables;
    std::optional<std::string> Payload;    // goes back with the events of the experiment
};

}    // namespace Vantor::Orvik::Services::Varo
