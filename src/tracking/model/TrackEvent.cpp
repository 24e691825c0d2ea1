#include "tracking/model/TrackEvent.h"

#include "core_runtime/results/MultiPreconditions.h"

namespace Vantor::Orvik::Services::Track {

TrackEvent::TrackEvent(std::string_view eventName, std::string_view eventVersion, std::string_view serializedData,
                       bool highPriority) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNullOrEmpty(eventName, "eventName");
    checks.NotNullOrEmpty(eventVersion, "eventVersion");
    checks.True(IsSerializedDataValid(serializedData), "serializedData is valid");
    if (!checks.IsSuccessful()) return;
    try {
        _data = std::make_shared<JsonFragment>(serializedData.substr(1, serializedData.size() - 2));
    } catch (const std::invalid_argument&) {
        checks.True(false, "serializedData is valid");
        return;
    }
    _eventName = eventName;
    _eventVersion = eventVersion;
    _highPriority = highPriority;
}

TrackEvent::TrackEvent(std::shared_ptr<TrackCallBase> trackCall) {
    using namespace Core::ErrorHandling;
    if (!Preconditions::NotNull(trackCall, "trackCall")) return;
    const auto* json = dynamic_cast<const JsonTrackCall*>(trackCall.get());
    if (!Preconditions::True(json && json->IsValid(), "trackCall.IsValid")) return;
    _eventName = json->TrackType();
    _data = json->Json();
    BatchUuidAndIndex(json->BatchUuid, json->BatchIndex);
    _trackCall = std::move(trackCall);
}

void TrackEvent::BatchUuidAndIndex(std::string_view bUuid, std::int32_t index) {
    _batchUuid = bUuid;
    _batchIndex = index;
}

std::shared_ptr<TrackEvent> TrackEvent::Copy() const {
    if (!_trackCall)
        return std::make_shared<TrackEvent>(_eventName, _eventVersion, "{" + SerializeData() + "}", _highPriority);
    return std::make_shared<TrackEvent>(
        std::make_shared<JsonTrackCall>(std::make_shared<JsonFragment>(*_data), _eventName, _trackCall->Tag()));
}

std::size_t TrackEvent::GetHashCode() const {
    constexpr std::uint32_t Factor = 397;
    const auto hash = [](const std::string& text) {
        return static_cast<std::uint32_t>(std::hash<std::string>()(text));
    };
    return (((hash(SerializeData()) * Factor) ^ hash(_eventName)) * Factor) ^ hash(_eventVersion);
}

}    // namespace Vantor::Orvik::Services::Track
