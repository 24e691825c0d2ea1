#pragma once
#include <string_view>

namespace Vantor::Ads::Engine {

// The ads engine's warnings. They are silent until switched on.
class Logger {
public:
    static bool Enabled() { return _enabled; }
    static void SetEnabled(bool enabled);    // the SDK's own log too
    static void SetMemoryLogEnabled(bool enabled);
    static void LogWarning(std::string_view message);

private:
    static inline bool _enabled = false;
};

}    // namespace Vantor::Ads::Engine
