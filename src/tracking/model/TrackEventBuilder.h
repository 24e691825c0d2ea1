#pragma once
#include <map>

#include "engine/base/value.h"
#include "tracking/model/TrackEvent.h"
#include "tracking/model/TrackValue.h"

namespace Vantor::Orvik::Services::Track {

// Collects the data of one event; they go out sorted by key.
class TrackEventBuilder {
public:
    inline static bool LogBadDataErrorsEnabled = false;    // has no effect

    TrackEventBuilder(std::string eventName, std::string eventVersion);

    TrackEventBuilder& HighPriority();
    TrackEventBuilder& ClientDeviceTs(std::optional<std::int64_t> unixSeconds);

    TrackEventBuilder& Datum(std::string_view key, engine::Value value);    // skips a null value

    // A number, flag or id that may be absent, as it is or as text. An empty text counts as absent.
    TrackEventBuilder& DatumIfSet(std::string_view key, const TrackValue& value, bool asString = false);
    TrackEventBuilder& DatumIfSet(std::string_view key, engine::DateTime date);    // "yyyy-MM-dd", unless the zero date
    TrackEventBuilder& DatumSetEmptyIfNotSet(std::string_view key, const OptionalText& text);

    // Null without data. Adds "clientDeviceTs" where it is missing, and keeps that for a second call.
    std::shared_ptr<TrackEventBase> Build();

    static std::string DictionaryToString(const engine::ValueMap& map);    // "a=1,b=2"

private:
    std::string _eventName, _eventVersion;
    bool _isUsable, _highPriority = false;
    std::optional<std::int64_t> _clientDeviceTs;
    std::map<std::string, engine::Value> _data;
};

}    // namespace Vantor::Orvik::Services::Track
