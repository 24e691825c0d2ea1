#include "shell/logging/SorvelAppender.h"

#include "engine/base/errors.h"
#include "shell/logging/ILoggingSystem.h"

namespace Tessaro::Logging {

void SorvelAppender::WriteMessage(Vantor::Core::Sorvel::LogLevel level, const std::string& name,
                                  const std::string& message, const std::exception_ptr& exception,
                                  const std::optional<std::string>& stackTrace, engine::DateTime timeOccurred) {
    if (!_loggingSystem) return;
    const std::string error = exception ? engine::ToText(engine::Describe(exception)) : "";
    _loggingSystem->Log(static_cast<LogLevel>(level), name, message, error, stackTrace.value_or(""), timeOccurred);
}

}    // namespace Tessaro::Logging
