#include "core_runtime/results/MultiPreconditions.h"

#include "engine/base/text.h"

namespace Vantor::Core::ErrorHandling {

PreconditionsResult MultiPreconditions::CheckForFailure(PreconditionsResult result) {
    if (result) return result;
    if (++_failCount <= maxNumberMessages) {
        const std::string& message = *result.ErrorMessage;
        if (!_errorMessage.empty()) _errorMessage += ";\n";
        _errorMessage += engine::Utf16Length(message) <= maxErrorMessageLength
                             ? message
                             : engine::CutUtf16(message, maxErrorMessageLength - 3) + "...";
        _errorMessageLength = _errorMessage.size();
    } else {
        _errorMessage.resize(_errorMessageLength);
        _errorMessage +=
            '\n' + std::to_string(_failCount - maxNumberMessages) + " additional error messages not included";
    }
    return result;
}

}    // namespace Vantor::Core::ErrorHandling
