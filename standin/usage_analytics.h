/*
 * Keeps logged events in memory, in the order in which they came, so that they can be read back
 * from the public list.
 */
#pragma once
#include <vector>

#include "engine/device/usage_analytics.h"

namespace standin {

class UsageAnalytics : public engine::UsageAnalytics {
public:
    struct LoggedEvent {
        std::string name;
        engine::ValueMap parameters;
    };
    std::vector<LoggedEvent> events;

    void LogEvent(const std::string& name, const engine::ValueMap& parameters) override {
        events.push_back({name, parameters});
    }
};

}    // namespace standin
