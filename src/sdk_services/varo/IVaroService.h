#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/async/task.h"
#include "sdk_services/common/Identifiers.h"
#include "sdk_services/varo/VaroResults.h"

namespace Vantor::Orvik::Services::Varo {

enum class VaroEnvironment : std::int32_t { Production, Staging, Development };

using VaroAttributes = std::optional<std::vector<std::pair<std::string, std::string>>>;

// That a player saw an experiment, or what came of it.
struct VaroEvent {
    // An empty experiment or payload is reported, and leaves the event empty.
    VaroEvent(const std::string& experiment, VaroEventType type, const std::optional<std::string>& payload,
              VaroAttributes attributes = {});

    std::optional<std::string> Experiment;
    VaroEventType Type = VaroEventType::View;
    std::optional<std::string> Payload;    // as it came with the assignment
    VaroAttributes Attributes;
};

struct AssignmentOptions {
    VaroAttributes Attributes = {};
    std::optional<Common::Kesh> User = {};    // only a client that speaks for the application names one
    VaroEnvironment Environment = VaroEnvironment::Production;
    bool IncludeGamewideExperiments = false;
    std::optional<std::string> AppId = {};    // the settings' unless given
    std::optional<Common::Snid> Snid = {};
    std::string UserId = {}, ClientIp = {};    // sent unless empty
};

struct LogEventsOptions {
    std::optional<Common::Kesh> User = {};
    VaroEnvironment Environment = VaroEnvironment::Production;
    std::string ClientIp = {};
};

// Vantor's experiment service. A reply that lacks a required member fails the task.
class IVaroService {
public:
    virtual ~IVaroService() = default;
    virtual engine::Task<AssignmentsResult> Assignments(const std::vector<std::string>& experiments,
                                                        const AssignmentOptions& options) = 0;
    virtual engine::Task<LogEventsResult> LogEvents(const std::vector<VaroEvent>& events,
                                                    const LogEventsOptions& options) = 0;
};

class VaroServiceBase : public IVaroService {};    // what the container knows it as

}    // namespace Vantor::Orvik::Services::Varo
