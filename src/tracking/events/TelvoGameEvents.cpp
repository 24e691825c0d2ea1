#include "tracking/events/TelvoGameEvents.h"

namespace Vantor::Orvik::Services::Track {

void TelvoPlayerDemographics::SetBirthDate(engine::DateTime date) {
    _baseEvent.SetBirthDate(date == engine::DateTime::Min() ? Api::OptionalText() : date.ToText("yyyy-MM-dd"));
}

void TelvoPlayerDemographics::SetSourceAppId(const Api::OptionalText& appId) {
    _sourceAppId = appId.value_or("");
    _baseEvent.SetChannel(GetChannel());
}

void TelvoPlayerDemographics::SetSurfaceLocation(const Api::OptionalText& location) {
    _surfaceLocation = location.value_or("");
    _baseEvent.SetChannel(GetChannel());
}

void TelvoPlayerDemographics::SetSourceLocation(ESourceLocation location) {
    _sourceLocation = location;
    _baseEvent.SetChannel(GetChannel());
}

TelvoApiRecord::OptionalText TelvoPlayerDemographics::GetChannel() const {
    if (_sourceAppId.empty() || _surfaceLocation.empty()) return {};
    return _sourceAppId + "_" + _surfaceLocation + "_" + WireValue(_sourceLocation);
}

}    // namespace Vantor::Orvik::Services::Track
