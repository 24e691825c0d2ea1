#pragma once
#include <map>
#include <memory>
#include <string>

#include "sdk_services/varo/VaroAssignmentResult.h"

namespace Vantor::Orvik::Services::Varo {

// The errors of a whole request.
enum class VaroServiceError : std::int32_t {
    Unknown = -1,
    ImplementationError = -2,
    PathNotFound = -100,
    InvalidAuthorization = -101,
    InvalidContentType = -102,
    InvalidPayloadAssign = -103,
    SnidAndUserIdNotFound = -104,
    KeshNotFound = -105,
    InvalidPayloadAssignMulti = -106,
    InvalidMessagePayload = -107,
    ExperimentAssignmentFailure = -108,
    ClientTimeout = -109,
    InternalError = -110,
    LookupErrorClientidGroups = -111,
    LookupInvalidClientidGroups = -112,
    LookupErrorAttributeDefinitions = -113,
    BadGateway = -114,
    UnexpectedResult = -115,
    MaxRequestBodySizeExceeded = -116,
    InvalidPayload = -117
};
const engine::EnumNames& NamesOf(VaroServiceError);

// The errors of one event.
enum class LogEventError : std::int32_t {
    Unknown = -1,
    InternalError = -2,
    ExperimentDoesNotExist = -3,
    PlatformNotFound = -4,
    ConfigurationNotFound = -5,
    NoEventType = -6,
    InvalidAssignEvent = -7,
    InvalidEventPayload = -8,
    InvalidEventPayloadExperiment = -9,
    InvalidEventPayloadEnvironment = -10,
    InvalidEventPayloadMac = -11,
    MissingEventPayload = -12,
    InvalidTrackingId = -13,
    InvalidPayloadEvents = -14,
    InvalidPayloadLogMulti = -15
};
const engine::EnumNames& NamesOf(LogEventError);

// Both results list their entries by experiment, and count as successful even if some entries failed.

class AssignmentsResult : public Core::Util::Result<VaroServiceError> {
public:
    using Map = std::map<std::string, std::shared_ptr<const VaroAssignmentResult>, std::less<>>;

    explicit AssignmentsResult(Map assignments) : Assignments(std::move(assignments)) {}
    explicit AssignmentsResult(std::shared_ptr<Info> error) : Result(std::move(error)) {}

    Map Assignments;
};

class LogEventsResult : public Core::Util::Result<VaroServiceError> {
public:
    using Map = std::map<std::string, Core::Util::Result<LogEventError>>;

    explicit LogEventsResult(Map loggedEvents) : LoggedEvents(std::move(loggedEvents)) {}
    explicit LogEventsResult(std::shared_ptr<Info> error) : Result(std::move(error)) {}

    Map LoggedEvents;
};

}    // namespace Vantor::Orvik::Services::Varo
