/*
 * Collects the values of one event by wire key and turns them into a track event on request. The
 * typed setters of the derived records end in the Store methods, which convert a value to an
 * engine::Value and assign it to the map, so a later call for the same key replaces the earlier
 * one. ToTrackEvent then passes the name, the version and the map entries to a builder.
 */
#include "tracking/events/TelvoApiRecord.h"

#include "core_runtime/util/TimeUtil.h"
#include "tracking/model/TrackEventBuilder.h"

namespace Vantor::Orvik::Services::Track {

namespace {

// An absent value becomes a default engine::Value, so the Store methods can assign without
// branching.
template <class T> engine::Value ValueOrNone(const std::optional<T>& value) {
    return value ? engine::Value(*value) : engine::Value();
}

}    // namespace

TelvoApiRecord::TelvoApiRecord(std::string_view name, std::string_view version, DeviceTime time)
    : _eventName(name), _eventVersion(version) {
    // The stamp is an ordinary field. Setting the same key later replaces it, and setting it to an
    // absent value removes the time but leaves the key in the map.
    if (time == DeviceTime::OfCreation) StoreNumber("clientDeviceTs", Core::Util::TimeUtil::CurrentTimestamp());
}

void TelvoApiRecord::StoreNumber(std::string_view key, const Number& value) { _fields[key] = ValueOrNone(value); }
void TelvoApiRecord::StoreReal(std::string_view key, const Real& value) { _fields[key] = ValueOrNone(value); }
void TelvoApiRecord::StoreFlag(std::string_view key, const Flag& value) { _fields[key] = ValueOrNone(value); }
void TelvoApiRecord::StoreAnyText(std::string_view key, const AnyText& value) { _fields[key] = ValueOrNone(value); }

void TelvoApiRecord::StoreNonEmptyText(std::string_view key, const AnyText& value) {
    // Comparing an absent optional with a text is false, so absent values pass through unchanged
    // and only a present, empty text is turned into an absent one.
    StoreAnyText(key, value == "" ? std::nullopt : value);
}

void TelvoApiRecord::StoreNumbers(std::string_view key, const Numbers& value) {
    // A present but empty list is stored as an empty list, which is not the same as the default
    // value stored for an absent one.
    _fields[key] = value ? engine::Value(engine::ValueList(value->begin(), value->end())) : engine::Value();
}

// Entries without a value are handed to the builder too. The record isn't changed and each call
// uses a new builder, so it can be converted again after further setters.
std::shared_ptr<TrackEventBase> TelvoApiRecord::ToTrackEvent() const {
    TrackEventBuilder builder(_eventName, _eventVersion);
    for (const auto& [key, value] : _fields) builder.Datum(key, value);
    return builder.Build();
}

}    // namespace Vantor::Orvik::Services::Track
