#pragma once
#include "sdk_services/common/ServiceClientBase.h"
#include "sdk_services/compliance/ComplianceRecords.h"

namespace Vantor::Orvik::Services::Compliance {

using GeneratePinResult = Core::Util::Result<PlayerGeneratePinResponse, ComplianceErrorData>;

class ComplianceServiceBase {
public:
    virtual ~ComplianceServiceBase() = default;

    // The PIN of the privacy portal. Only a client that speaks for the application names the player. The task always
    // has a result, and a successful one has a PIN.
    virtual engine::Task<GeneratePinResult> PlayerGeneratePin(std::optional<Pid> appAuthPlayerId = {}) = 0;
};

class ComplianceService : public ComplianceServiceBase {
public:
    explicit ComplianceService(std::shared_ptr<Common::ServiceClientBase> client) : _client(std::move(client)) {}
    engine::Task<GeneratePinResult> PlayerGeneratePin(std::optional<Pid> appAuthPlayerId = {}) override;

private:
    const std::shared_ptr<Common::ServiceClientBase> _client;
};

namespace ComplianceServiceUtils {

inline constexpr std::int32_t ClientSideErrorCodeUnknown = 4999, ClientSideErrorCodePreconditions = 4998;

// Why the client can't act for that player; none when it can.
std::optional<ComplianceErrorData> CheckAuthorization(const std::shared_ptr<Common::ServiceClientBase>& client,
                                                      const std::optional<Pid>& appAuthPlayerId);

// A pattern filled with the application's id and the player's, for a client that passed the check.
std::string ForPlayer(std::string_view pattern, const Common::ServiceClientBase& client,
                      const std::optional<Pid>& appAuthPlayerId);

engine::Task<GeneratePinResult> ParseComplianceResponse(const engine::Task<Common::TextResult>& task);

}    // namespace ComplianceServiceUtils

}    // namespace Vantor::Orvik::Services::Compliance
