#pragma once
#include <memory>
#include <string>
#include <vector>

#include "shell/logging/ILoggingSystem.h"

namespace fakes {

// Keeps the lines of the game's log. One thread only.
class LogLines : public Tessaro::Logging::ILoggingSystem {
public:
    // Each as "Info: message".
    std::vector<std::string> lines;

    static std::shared_ptr<LogLines> Listen() {
        auto log = std::make_shared<LogLines>();
        Tessaro::Logger::SetLogger(log);
        return log;
    }

    void Initialize(const Tessaro::Logging::LoggerConfig&) override {}
    void EnableNativeLogs() override {}
    void Log(const std::string& message, Tessaro::Logging::LogLevel level) override {
        constexpr const char* names[] = {"Trace: ", "Debug: ", "Info: ", "Warn: ", "Error: "};
        lines.push_back(names[static_cast<int>(level)] + message);
    }
    void Log(Tessaro::Logging::LogLevel level, const std::string& name, const std::string& message, const std::string&,
             const std::string&, engine::DateTime) override {
        Log(name + ": " + message, level);
    }
    std::string ReadLogs() override { return ""; }
    void DeleteLogs() override { lines.clear(); }
    void Terminate() override {}
};

}    // namespace fakes
