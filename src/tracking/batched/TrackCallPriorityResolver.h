#pragma once
#include "tracking/model/TrackCall.h"

namespace Vantor::Orvik::Services::Track {

class ITrackCallPriorityResolver {
public:
    virtual ~ITrackCallPriorityResolver() = default;
    virtual bool IsHighPriorityTrackCall(const TrackCallBase& trackCall) const = 0;
};

// Calls about money, installs or the player's progress have high priority.
class TrackCallPriorityResolver : public ITrackCallPriorityResolver {
public:
    bool IsHighPriorityTrackCall(const TrackCallBase& trackCall) const override;
};

}    // namespace Vantor::Orvik::Services::Track
