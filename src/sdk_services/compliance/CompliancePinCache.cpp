#include "sdk_services/compliance/CompliancePinCache.h"

#include "core_runtime/tasks/QueloExtensions.h"
#include "core_runtime/util/TimeUtil.h"

namespace Vantor::Orvik::Services::Compliance {

namespace TimeUtil = Core::Util::TimeUtil;
using engine::Task;

static std::string TimestampKey(const std::string& pinKey) { return pinKey + "_timestamp"; }

bool CompliancePinCache::IsFresh(const std::string& pinKey) const {
    if (!_preferences->HasKey(pinKey) || !_preferences->HasKey(TimestampKey(pinKey))) return false;
    const auto stored = TimeUtil::TimestampToDateTime(static_cast<double>(_preferences->GetLong(TimestampKey(pinKey))));
    return TimeUtil::CurrentDateTime() < stored + CacheTimeSpanMax;
}

Task<PinResult> CompliancePinCache::Get(std::optional<Pid> appAuthPlayerId) {
    if (const auto error = ComplianceServiceUtils::CheckAuthorization(_client, appAuthPlayerId))
        return Task<PinResult>::From(PinResult::Error(*error));
    const std::string key = ComplianceServiceUtils::ForPlayer("compliance_pin_{0}_{1}", *_client, appAuthPlayerId);
    if (IsFresh(key)) return Task<PinResult>::From(PinResult::Success(_preferences->GetString(key)));
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(
        _service->PlayerGeneratePin(appAuthPlayerId),
        [preferences = _preferences, key](const Task<GeneratePinResult>& done) {
            if (!done.Result().IsSuccessful()) return PinResult::Error(done.Result().ErrorInfo());
            const std::string& pin = done.Result().SuccessValue().Pin.value();
            preferences->SetString(key, pin);
            preferences->SetLong(TimestampKey(key), TimeUtil::CurrentTimestamp());
            preferences->Save();
            return PinResult::Success(pin);
        });
}

}    // namespace Vantor::Orvik::Services::Compliance
