#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/clock.h"
#include "engine/storage/files.h"

namespace Tessaro::Logging {

struct ITimeProvider {
    virtual ~ITimeProvider() = default;
    virtual engine::DateTime GetTime() const = 0;
};

// How the log is kept.
struct LoggerConfig {
    struct Builder;
    static constexpr std::string_view LogFileNameDateFormat = "yyyyMMdd-HH.mm.ss.fff";

    std::string Path;    // of the directory, with a "/" at its end. Without one no files are kept
    std::string LogPrefix = "vantor-";
    int RotationThreshold = 0;    // days; at 0 there is only one file a run, and age doesn't count
    std::int64_t MaxFileSize = 128 * 1024, MaxTotalLogSize = 1536 * 1024;
    int MaxEntryCount = 10;                                                   // lines that are written at once
    engine::TimeSpan AutoSaveInterval = engine::TimeSpan::FromSeconds(10);    // zero writes every line by itself
    int MaxArchiveFiles = 5;
    std::shared_ptr<const ITimeProvider> TimeProvider;
    std::string Heading;                                         // whole lines with which each file begins
    std::string CrashNote;                                       // stands below it, until the logs are deleted
    bool EnableConsoleLogs = false, EnableNativeLogs = false;    // to the platform's console, and errors from there

    bool IsProductionMode() const { return _isProductionMode; }
    bool IsTestMode() const { return !_isProductionMode; }

protected:
    bool _isProductionMode = false;
};

struct LoggerConfig::Builder : LoggerConfig {
    struct DefaultTimeProvider : ITimeProvider {
        engine::DateTime GetTime() const override { return engine::clock.UtcNow(); }
    };

    Builder() {
        Path = engine::files::DataDirectory();
        TimeProvider = std::make_shared<DefaultTimeProvider>();
    }
    void SetIsProductionMode(bool value) { _isProductionMode = value; }
    LoggerConfig Build() const {
        LoggerConfig config = *this;
        if (!Path.empty() && !Path.ends_with('/')) config.Path += '/';
        return config;
    }
};

}    // namespace Tessaro::Logging
