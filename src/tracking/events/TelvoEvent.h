#pragma once
#include <memory>

namespace Vantor::Orvik::Services::Track {

class TrackEventBase;

// A typed tracking record: fill it by its setters, and hand its event to LogEvent.
class TelvoEvent {
public:
    virtual ~TelvoEvent() = default;

    // A new event of the values as they are now; none when the record holds no value.
    virtual std::shared_ptr<TrackEventBase> ToTrackEvent() const = 0;
};

}    // namespace Vantor::Orvik::Services::Track
