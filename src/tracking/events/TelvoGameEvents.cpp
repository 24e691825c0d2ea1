#include "tracking/events/TelvoGameEvents.h"

namespace Vantor::Orvik::Services::Track {

void TelvoPlayerDemographics::SetBirthDate(engine::DateTime date) {
    _baseEvent.SetBirthDate(date == engine::DateTime::Min() ? Api::AnyText() : date.ToText("yyyy-MM-dd"));
}

void TelvoPlayerDemographics::SetSourceAppId(const Api::AnyText& appId) {
    _sourceAppId = appId.value_or("");
    _baseEvent.SetChannel(GetChannel());
}

void TelvoPlayerDemographics::SetSurfaceLocation(const Api::AnyText& location) {
    _surfaceLocation = location.value_or("");
    _baseEvent.SetChannel(GetChannel());
}

void TelvoPlayerDemographics::SetSourceLocation(ESourceLocation location) {
    _sourceLocation = location;
    _baseEvent.SetChannel(GetChannel());
}

TelvoApiRecord::AnyText TelvoPlayerDemographics::GetChannel() const {
    if (_sourceAppId.empty() || _surfaceLocation.empty()) return {};
    return _sourceAppId + "_" + _surfaceLocation + "_" + WireValue(_sourceLocation);
}

}    // namespace Vantor::Orvik::Services::Track
