#pragma once
#include "core_runtime/storage/PreferencesBase.h"
#include "sdk_services/compliance/CompliancePinCacheBase.h"
#include "sdk_services/compliance/ComplianceService.h"

namespace Vantor::Orvik::Services::Compliance {

// Asks the backend once a week, and keeps the answer in the preferences. Main thread only.
class CompliancePinCache : public CompliancePinCacheBase {
public:
    static constexpr engine::TimeSpan CacheTimeSpanMax{7 * 24 * 3600 * engine::TimeSpan::TicksPerSecond};

    CompliancePinCache(std::shared_ptr<Core::Util::PreferencesBase> preferences,
                       std::shared_ptr<ComplianceServiceBase> service,
                       std::shared_ptr<Common::ServiceClientBase> client)
        : _preferences(std::move(preferences)), _service(std::move(service)), _client(std::move(client)) {}

    engine::Task<PinResult> Get(std::optional<Pid> appAuthPlayerId = {}) override;

private:
    bool IsFresh(const std::string& pinKey) const;

    const std::shared_ptr<Core::Util::PreferencesBase> _preferences;
    const std::shared_ptr<ComplianceServiceBase> _service;
    const std::shared_ptr<Common::ServiceClientBase> _client;
};

}    // namespace Vantor::Orvik::Services::Compliance
