#pragma once
#include "core_runtime/net/WebRequestBase.h"

namespace Vantor::Orvik::Services::Common::ServiceUtils {

// Copies that may be logged: secrets, at any depth, read "[Redacted]".
engine::ValueMap SanitizedLoggableData(const engine::ValueMap& dictionary);
engine::ValueMap SanitizedLoggableData(const Core::Net::WebRequestBase& request);
engine::ValueMap SanitizedLoggableData(const Core::Net::IWebResponse& response);
Core::Net::TextMap SanitizedHeaders(Core::Net::TextMap headers);

}    // namespace Vantor::Orvik::Services::Common::ServiceUtils
