#pragma once
#include <memory>
#include <string>

#include "engine/base/value.h"

namespace engine {

// The phone's service that counts what players do. Main thread only. This base class is for a machine without one.
class UsageAnalytics {
public:
    virtual ~UsageAnalytics() = default;
    virtual void LogEvent(const std::string& /*name*/, const ValueMap& /*parameters*/) {}
};

inline std::shared_ptr<UsageAnalytics> usageAnalytics = std::make_shared<UsageAnalytics>();

}    // namespace engine
