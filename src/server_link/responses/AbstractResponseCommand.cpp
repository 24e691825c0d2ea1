#include "server_link/responses/AbstractResponseCommand.h"

#include "engine/base/event.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void IResponse::Describe(engine::JsonFields& fields, std::string_view errorCode) {
    fields("command", Command);
    fields(errorCode, ErrorCode);
}

void ReportUnreadable(const std::string& message, const std::exception& error) {
    Logger::Error("Message Parse Exception: \n{0} \n {1}", error.what(), message);
    engine::ReportException();
}

}    // namespace Tessaro
