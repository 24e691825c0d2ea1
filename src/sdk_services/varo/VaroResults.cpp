#include "sdk_services/varo/VaroResults.h"

namespace Vantor::Orvik::Services::Varo {

const engine::EnumNames& NamesOf(VaroServiceError) {
    using enum VaroServiceError;
    static const auto names =
        engine::MakeEnumNames<VaroServiceError>({{Unknown, "Unknown"},
                                                 {ImplementationError, "ImplementationError"},
                                                 {PathNotFound, "PathNotFound"},
                                                 {InvalidAuthorization, "InvalidAuthorization"},
                                                 {InvalidContentType, "InvalidContentType"},
                                                 {InvalidPayloadAssign, "InvalidPayloadAssign"},
                                                 {SnidAndUserIdNotFound, "SnidAndUserIdNotFound"},
                                                 {KeshNotFound, "KeshNotFound"},
                                                 {InvalidPayloadAssignMulti, "InvalidPayloadAssignMulti"},
                                                 {InvalidMessagePayload, "InvalidMessagePayload"},
                                                 {ExperimentAssignmentFailure, "ExperimentAssignmentFailure"},
                                                 {ClientTimeout, "ClientTimeout"},
                                                 {InternalError, "InternalError"},
                                                 {LookupErrorClientidGroups, "LookupErrorClientidGroups"},
                                                 {LookupInvalidClientidGroups, "LookupInvalidClientidGroups"},
                                                 {LookupErrorAttributeDefinitions, "LookupErrorAttributeDefinitions"},
                                                 {BadGateway, "BadGateway"},
                                                 {UnexpectedResult, "UnexpectedResult"},
                                                 {MaxRequestBodySizeExceeded, "MaxRequestBodySizeExceeded"},
                                                 {InvalidPayload, "InvalidPayload"}});
    return names;
}

const engine::EnumNames& NamesOf(LogEventError) {
    using enum LogEventError;
    static const auto names =
        engine::MakeEnumNames<LogEventError>({{Unknown, "Unknown"},
                                              {InternalError, "InternalError"},
                                              {ExperimentDoesNotExist, "ExperimentDoesNotExist"},
                                              {PlatformNotFound, "PlatformNotFound"},
                                              {ConfigurationNotFound, "ConfigurationNotFound"},
                                              {NoEventType, "NoEventType"},
                                              {InvalidAssignEvent, "InvalidAssignEvent"},
                                              {InvalidEventPayload, "InvalidEventPayload"},
                                              {InvalidEventPayloadExperiment, "InvalidEventPayloadExperiment"},
                                              {InvalidEventPayloadEnvironment, "InvalidEventPayloadEnvironment"},
                                              {InvalidEventPayloadMac, "InvalidEventPayloadMac"},
                                              {MissingEventPayload, "MissingEventPayload"},
                                              {InvalidTrackingId, "InvalidTrackingId"},
                                              {InvalidPayloadEvents, "InvalidPayloadEvents"},
                                              {InvalidPayloadLogMulti, "InvalidPayloadLogMulti"}});
    return names;
}

}    // namespace Vantor::Orvik::Services::Varo
