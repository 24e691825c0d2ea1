#include "tracking/model/TrackEventBuilder.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Track {

TrackEventBuilder::TrackEventBuilder(std::string eventName, std::string eventVersion)
    : _eventName(std::move(eventName)), _eventVersion(std::move(eventVersion)) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNullOrEmpty(_eventName, "eventName");
    checks.NotNullOrEmpty(_eventVersion, "eventVersion");
    _isUsable = checks.IsSuccessful();
}

TrackEventBuilder& TrackEventBuilder::HighPriority() {
    _highPriority = true;
    return *this;
}

TrackEventBuilder& TrackEventBuilder::ClientDeviceTs(std::optional<std::int64_t> unixSeconds) {
    _clientDeviceTs = unixSeconds;
    return *this;
}

TrackEventBuilder& TrackEventBuilder::Datum(std::string_view key, engine::Value value) {
    if (_isUsable && Core::ErrorHandling::Preconditions::NotNullOrEmpty(key, "key") && !value.IsNone())
        _data[std::string(key)] = std::move(value);
    return *this;
}

TrackEventBuilder& TrackEventBuilder::DatumIfSet(std::string_view key, const TrackValue& value, bool asString) {
    if (!value.IsSet()) return *this;
    return Datum(key, asString ? value.ToString() : value.ToValue());
}

TrackEventBuilder& TrackEventBuilder::DatumIfSet(std::string_view key, engine::DateTime date) {
    return date == engine::DateTime::Min() ? *this : Datum(key, date.ToText("yyyy-MM-dd"));
}

TrackEventBuilder& TrackEventBuilder::DatumSetEmptyIfNotSet(std::string_view key, const OptionalText& text) {
    return Datum(key, text.value_or(""));
}

std::shared_ptr<TrackEventBase> TrackEventBuilder::Build() {
    if (!Core::ErrorHandling::Preconditions::True(!_data.empty(), "track data is valid")) return nullptr;
    _data.emplace("clientDeviceTs", _clientDeviceTs.value_or(Core::Util::TimeUtil::CurrentTimestamp()));
    engine::ValueMap object;
    for (const auto& [key, value] : _data) object.Set(key, value);
    return std::make_shared<TrackEvent>(_eventName, _eventVersion, Core::JsonUtil::Json::Serialize(std::move(object)),
                                        _highPriority);
}

std::string TrackEventBuilder::DictionaryToString(const engine::ValueMap& map) {
    std::vector<std::string> pairs;
    for (const auto& [key, value] : map) pairs.push_back(engine::Format("{0}={1}", key, value));
    return engine::Join(pairs, ",");
}

}    // namespace Vantor::Orvik::Services::Track
