#pragma once
#include "tracking/model/TrackCall.h"

namespace Vantor::Orvik::Services::Track {

class ITrackCallPriorityResolver {
public:
    virtual ~ITrackCallPriorityResolver() = default;
    virtual bool IsHighPriorityTrackCall(const TrackCallBase& trackCall) const = 0;
};

// Calls such as installs, sessions, payments and levels have high priority; counts don't.
class TrackCallPriorityResolver : public ITrackCallPriorityResolver {
public:
    bool IsHighPriorityTrackCall(const TrackCallBase& trackCall) const override;
};

}    // namespace Vantor::Orvik::Services::Track
