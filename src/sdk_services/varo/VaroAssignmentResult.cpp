#include "sdk_services/varo/VaroAssignmentResult.h"

namespace Vantor::Orvik::Services::Varo {

const engine::EnumNames& NamesOf(AssignmentError) {
    using enum AssignmentError;
    static const auto names = engine::MakeEnumNames<AssignmentError>(
        {{Unknown, "Unknown"},
         {InternalError, "InternalError"},
         {ChannelAssignmentFailure, "ChannelAssignmentFailure"},
         {ChannelNotFound, "ChannelNotFound"},
         {UnableToCreateChannelController, "UnableToCreateChannelController"},
         {ExperimentDoesNotExist, "ExperimentDoesNotExist"},
         {RequiredAttributesUnavailable, "RequiredAttributesUnavailable"},
         {PlatformNotFound, "PlatformNotFound"},
         {ConfigurationNotFound, "ConfigurationNotFound"},
         {VariantAssignmentFailure, "VariantAssignmentFailure"},
         {VariantNotFound, "VariantNotFound"},
         {DuroRecommendationFailure, "DuroRecommendationFailure"},
         {UnableToGenerateEventPayloadMessage, "UnableToGenerateEventPayloadMessage"},
         {UnableToGenerateEventPayloadMac, "UnableToGenerateEventPayloadMac"}});
    return names;
}

VaroAssignmentResult::VaroAssignmentResult(const std::string& experiment, const std::string& variant,
                                           const VariableMap& variables, const std::optional<std::string>& payload) {
    namespace Preconditions = Core::ErrorHandling::Preconditions;
    if (!Preconditions::True(!experiment.empty(), "!string.IsNullOrEmpty(experiment)")) return;
    if (!Preconditions::True(!variant.empty(), "!string.IsNullOrEmpty(variant)")) return;
    if (!Preconditions::True(payload != "", "payload != String.Empty")) return;
    Experiment = experiment;
    Variant = variant;
    Variables = variables;
    Payload = payload;
}

}    // namespace Vantor::Orvik::Services::Varo
