/*
 * Lets a log service treat performance metrics of different kinds alike, by name and as a map of
 * values.
 */
#pragma once
#include <string>

#include "engine/base/value.h"

namespace Vantor::Orvik::Services::Log {

class IPerformanceMetric {
public:
    virtual ~IPerformanceMetric() = default;
    virtual std::string Metric() const = 0;    // its name
    virtual engine::ValueMap ToJson() const = 0;
};

}    // namespace Vantor::Orvik::Services::Log
