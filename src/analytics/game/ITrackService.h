#pragma once
#include "analytics/game/AnalyticsEvent.h"

namespace Tessaro {

struct ITrackService {
    virtual ~ITrackService() = default;
    virtual void Track(const AnalyticsEvent& event) = 0;
};

}    // namespace Tessaro
