#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"
#include "tracking/events/TelvoEvent.h"

namespace Vantor::Orvik::Services::Track {

// What the records of all API families have in common: an event name, a version and the values set, by wire key.
class TelvoApiRecord : public TelvoEvent {
public:
    // The kinds of field. Any may be left out, and isn't sent then. An empty text is sent as AnyText only.
    using Number = std::optional<std::int64_t>;
    using Real = std::optional<double>;
    using Flag = std::optional<bool>;
    using AnyText = std::optional<std::string>;
    using NonEmptyText = AnyText;
    using Numbers = std::optional<std::vector<std::int64_t>>;

    std::shared_ptr<TrackEventBase> ToTrackEvent() const override;

protected:
    enum class DeviceTime { OfCreation, OfConversion };

    TelvoApiRecord(std::string_view name, std::string_view version, DeviceTime time = DeviceTime::OfCreation);

    void StoreNumber(std::string_view key, const Number& value);
    void StoreReal(std::string_view key, const Real& value);
    void StoreFlag(std::string_view key, const Flag& value);
    void StoreAnyText(std::string_view key, const AnyText& value);
    void StoreNonEmptyText(std::string_view key, const AnyText& value);
    void StoreNumbers(std::string_view key, const Numbers& value);

private:
    template <class> friend class TelvoRecord;    // stores its presets by key

    std::string _eventName, _eventVersion;
    engine::ValueMap _fields;
};

// One row of a family's schema: TELVO_FIELD(Kingdom, AnyText, "kingdom") gives SetKingdom.
#define TELVO_FIELD(Name, Kind, key) \
    using Name##Type = Kind;         \
    void Set##Name(const Kind& value) { Store##Kind(key, value); }

}    // namespace Vantor::Orvik::Services::Track
