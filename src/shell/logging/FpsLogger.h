#pragma once
#include <string>

#include "engine/base/ref.h"

namespace Tessaro {

struct IFpsLoggerBehaviour {
    virtual ~IFpsLoggerBehaviour() = default;
    virtual void StartFpsSnapsWithInterval(float seconds) = 0;
    virtual void LogFpsAverage(const std::string& tag) = 0;
};

struct IFpsLogger {
    virtual ~IFpsLogger() = default;
    virtual void SetLogger(engine::Ref<IFpsLoggerBehaviour> logger) = 0;
    virtual void StartFpsSnapsWithInterval(float seconds) = 0;
};

// Forwards to the component that measures, if there is one.
class FpsLogger : public IFpsLogger {
public:
    void SetLogger(engine::Ref<IFpsLoggerBehaviour> logger) override { _logger = logger; }
    void StartFpsSnapsWithInterval(float seconds) override {
        if (_logger) _logger->StartFpsSnapsWithInterval(seconds);
    }
    void LogFpsAverage(const std::string& tag) {
        if (_logger) _logger->LogFpsAverage(tag);
    }

private:
    engine::Ref<IFpsLoggerBehaviour> _logger;
};

}    // namespace Tessaro
