#pragma once
#include "core_runtime/results/Preconditions.h"

namespace Vantor::Core::ErrorHandling {

// Runs several checks, as for whole settings, and joins their failures in one text.
class MultiPreconditions {
public:
    static constexpr std::size_t maxErrorMessageLength = 8192;    // in 16-bit units
    static constexpr unsigned maxNumberMessages = 16;

    // Remembers a failure, and gives the result back.
    PreconditionsResult CheckForFailure(PreconditionsResult result);

    template <class... Arguments> auto True(bool statement, const Arguments&... message) {
        return CheckForFailure(Preconditions::True(statement, message...));
    }
    template <class... Arguments> auto False(bool statement, const Arguments&... message) {
        return CheckForFailure(Preconditions::False(statement, message...));
    }
    template <class Object, class... Arguments> auto Null(const Object& object, const Arguments&... message) {
        return CheckForFailure(Preconditions::Null(object, message...));
    }
    template <class Object, class... Arguments> auto NotNull(const Object& object, const Arguments&... message) {
        return CheckForFailure(Preconditions::NotNull(object, message...));
    }
    template <class T, class... Arguments> auto NullStruct(const std::optional<T>& value, const Arguments&... message) {
        return CheckForFailure(Preconditions::NullStruct(value, message...));
    }
    template <class T, class... Arguments>
    auto NotNullStruct(const std::optional<T>& value, const Arguments&... message) {
        return CheckForFailure(Preconditions::NotNullStruct(value, message...));
    }
    template <class Text, class... Arguments> auto NullOrEmpty(const Text& text, const Arguments&... message) {
        return CheckForFailure(Preconditions::NullOrEmpty(text, message...));
    }
    template <class Text, class... Arguments> auto NotNullOrEmpty(const Text& text, const Arguments&... message) {
        return CheckForFailure(Preconditions::NotNullOrEmpty(text, message...));
    }

    bool IsSuccessful() const { return _failCount == 0; }
    const std::string& ErrorMessage() const { return _errorMessage; }
    PreconditionsResult AsPreconditionsResult() const {
        return IsSuccessful() ? PreconditionsResult() : PreconditionsResult{_errorMessage};
    }

private:
    unsigned _failCount = 0;
    std::string _errorMessage;
    std::size_t _errorMessageLength = 0;    // up to the last message kept, in bytes
};

}    // namespace Vantor::Core::ErrorHandling
