#include "tracking/model/TrackServiceBase.h"

namespace Vantor::Orvik::Services::Track {

const engine::Task<Result<>>& TrackServiceBase::SuccessTask() {
    static const auto task = [] {
        const Result<> success;
        success.PreventUncheckedError();
        return engine::Task<Result<>>::From(success);
    }();
    return task;
}

engine::Task<Result<>> TrackServiceBase::LogConversionValue(std::int32_t) { return SuccessTask(); }
engine::Task<Result<>> TrackServiceBase::LogIosAppTrackingTransparencyConsent(std::string_view, std::string_view) {
    return SuccessTask();
}
engine::Task<Result<>> TrackServiceBase::LogIosAppTrackingTransparencyConsent(std::string_view) {
    return SuccessTask();
}
engine::Task<Result<>> TrackServiceBase::LogIosAdNetworkAttributionRegistration() { return SuccessTask(); }
engine::Task<Result<>> TrackServiceBase::LogWindowsAdTracking() { return SuccessTask(); }

}    // namespace Vantor::Orvik::Services::Track
