#pragma once
#include <stdexcept>
#include <string>

#include "core_runtime/net/WebResult.h"

namespace Vantor::Orvik::Services::Common {

struct ServiceException : std::runtime_error {
    ServiceException(const std::string& category, const std::string& message, Core::Net::TextMap responseHeaders)
        : std::runtime_error("Service error: " + category + " - " + message)
        , ServiceMessage(message)
        , ErrorCategory(category)
        , ResponseHeaders(std::move(responseHeaders)) {}

    std::string ServiceMessage, ErrorCategory;
    Core::Net::TextMap ResponseHeaders;
};

struct ConnectException : std::runtime_error {
    ConnectException(Core::Net::WebError error, const std::string& message, std::int32_t errorCode)
        : std::runtime_error("Failed to connect to server: " + engine::EnumName(error) +
                             ", error code: " + std::to_string(errorCode) + ", message: " + message) {}
};

}    // namespace Vantor::Orvik::Services::Common
