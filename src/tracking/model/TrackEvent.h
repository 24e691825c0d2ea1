#pragma once
#include "tracking/model/TrackCall.h"

namespace Vantor::Orvik::Services::Track {

// What is queued, stored and sent: a named, versioned event, or a call wrapped as one.
class TrackEventBase {
public:
    virtual ~TrackEventBase() = default;
    virtual bool IsValid() const = 0;
    virtual std::string SerializeData() const = 0;

    const std::string& EventName() const { return _eventName; }
    const std::string& EventVersion() const { return _eventVersion; }
    bool HighPriority() const { return _highPriority; }
    const std::shared_ptr<TrackCallBase>& TrackCall() const { return _trackCall; }    // null if it wraps no call

    const std::string& BatchUuid() const { return _batchUuid; }
    std::int32_t BatchIndex() const { return _batchIndex; }
    bool HasBatchPosition() const { return !_batchUuid.empty() && _batchIndex >= 0; }

protected:
    std::string _eventName, _eventVersion, _batchUuid;
    std::int32_t _batchIndex = -1;
    bool _highPriority = false;
    std::shared_ptr<TrackCallBase> _trackCall;

private:
    friend class StoredTrackEvents;
    std::uint64_t _awaitedIn = 0;    // the storage batch that keeps it until it is sent; 0 for none
};

using TrackEventList = std::vector<std::shared_ptr<TrackEventBase>>;

// An event whose data are the members of a JSON object. Arguments that fail their checks leave it invalid.
class TrackEvent : public TrackEventBase {
public:
    TrackEvent(std::string_view eventName, std::string_view eventVersion, std::string_view serializedData,
               bool highPriority);
    // Shares the call's fragment: what is written into the event's data is written into the call.
    explicit TrackEvent(std::shared_ptr<TrackCallBase> trackCall);

    static bool IsSerializedDataValid(std::string_view text) { return text.starts_with('{') && text.ends_with('}'); }

    const std::shared_ptr<JsonFragment>& Data() const { return _data; }    // without the braces
    bool IsValid() const override { return _data != nullptr; }
    std::string SerializeData() const override { return _data ? _data->ToString() : ""; }
    std::string ToString() const { return SerializeData(); }

    void BatchUuidAndIndex(std::string_view bUuid, std::int32_t index);

    // A deep copy of a valid event, without its batch position.
    std::shared_ptr<TrackEvent> Copy() const;

    std::size_t GetHashCode() const;
    friend bool operator==(const TrackEvent& a, const TrackEvent& b) {
        return a._eventName == b._eventName && a._eventVersion == b._eventVersion &&
               a.SerializeData() == b.SerializeData();
    }

private:
    std::shared_ptr<JsonFragment> _data;
};

}    // namespace Vantor::Orvik::Services::Track
