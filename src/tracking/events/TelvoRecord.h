#pragma once
#include <algorithm>
#include <array>
#include <initializer_list>

#include "tracking/events/TelvoApiRecords.h"

namespace Vantor::Orvik::Services::Track {

// A field whose text is fixed for an event.
struct TelvoPreset {
    std::string_view Key, Text;
};

// A named event: a typed front over the record of its API family. Each is a declaration made of the macros below:
//
//     struct TelvoTermsOfService : TelvoRecord<TelvoCount> {
//         TELVO_EVENT(TelvoTermsOfService, "count.terms_of_service", "1.0.0", {"counter", "TOS"});
//         enum class EAction { View, Accept };
//         TELVO_TEXTS(EAction, "view", "accept");
//         TELVO_ENUM(Action, Kingdom, EAction);    // SetAction(EAction) fills the kingdom
//         TELVO_COPY(PlayerId, PlayerId);
//     };
template <class ApiRecord> class TelvoRecord : public TelvoEvent {
public:
    std::shared_ptr<TrackEventBase> ToTrackEvent() const override { return _baseEvent.ToTrackEvent(); }

protected:
    using Api = ApiRecord;
    using Front = TelvoRecord;    // whose constructor TELVO_EVENT calls

    TelvoRecord(std::string_view name, std::string_view version, std::initializer_list<TelvoPreset> presets)
        : _baseEvent(name, version) {
        for (const TelvoPreset& preset : presets) _baseEvent.StoreAnyText(preset.Key, std::string(preset.Text));
    }

    ApiRecord _baseEvent;
};

// A number that is no member has the wire value of member 0.
template <class Enum, class Map> constexpr auto WireValueIn(const Map& map, Enum member) {
    const auto index = static_cast<std::size_t>(member);
    return map[index < map.size() ? index : 0];
}

// A text that is not in the map gives member 0.
template <class Enum, class Map> Enum MemberIn(const Map& map, std::string_view text) {
    const auto found = std::find(map.begin(), map.end(), text);
    return static_cast<Enum>(found == map.end() ? 0 : found - map.begin());
}

#define TELVO_EVENT(Record, name, version, ...)                                 \
    static constexpr std::string_view EventName = name, EventVersion = version; \
    Record() : Front(EventName, EventVersion, {__VA_ARGS__}) {}

// The wire texts of a nested enumeration, in the order of its members.
#define TELVO_TEXTS(Enum, ...)                          \
    static constexpr std::array Enum##Map{__VA_ARGS__}; \
    friend const char* WireValue(Enum member) { return WireValueIn(Enum##Map, member); }

// The three ways in which a property fills a field: unchanged, as decimal text, as the wire value of a member.
#define TELVO_COPY(Property, Field) \
    void Set##Property(const Api::Field##Type& value) { _baseEvent.Set##Field(value); }
#define TELVO_DECIMAL(Property, Field)                                                      \
    void Set##Property(const Api::Number& value) {                                          \
        _baseEvent.Set##Field(value ? Api::AnyText(std::to_string(*value)) : std::nullopt); \
    }
#define TELVO_ENUM(Property, Field, Enum) \
    void Set##Property(Enum value) { _baseEvent.Set##Field(WireValue(value)); }

}    // namespace Vantor::Orvik::Services::Track
