/*
 * Picks the text for a failure: its own message if it has one, else a key chosen by its type.
 */
#include "shell/events/Error.h"

namespace Tessaro {

std::string Error::ErrorMessage() const {
    if (!_errorMessage.empty()) return _errorMessage;
    switch (Type) {
        case ErrorType::IapFraudError: return "iap_fraud_verification_failed";
        case ErrorType::RestError: return "connection_lost_message";
        default: return "default_error_message";
    }
}

}    // namespace Tessaro
