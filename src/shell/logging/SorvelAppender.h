#pragma once
#include <memory>

#include "core_runtime/logging/AppenderBase.h"

namespace Tessaro::Logging {

struct ILoggingSystem;

// Writes the lines of the kit's loggers into the game's log.
class SorvelAppender : public Vantor::Core::Sorvel::AppenderBase {
public:
    explicit SorvelAppender(std::shared_ptr<ILoggingSystem> loggingSystem) : _loggingSystem(std::move(loggingSystem)) {}
    using AppenderBase::WriteMessage;
    void WriteMessage(Vantor::Core::Sorvel::LogLevel level, const std::string& name, const std::string& message,
                      const std::exception_ptr& exception, const std::optional<std::string>& stackTrace,
                      engine::DateTime timeOccurred) override;

private:
    const std::shared_ptr<ILoggingSystem> _loggingSystem;
};

}    // namespace Tessaro::Logging
