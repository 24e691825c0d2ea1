#pragma once
#include <exception>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

// Why a value can't be converted to another type.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct OverflowError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct CastError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Several failures of one operation; what() is that of the first.
class AggregateError : public std::exception {
public:
    explicit AggregateError(std::vector<std::exception_ptr> errors);
    const std::vector<std::exception_ptr>& Errors() const { return _errors; }
    const char* what() const noexcept override { return _message.c_str(); }

private:
    std::vector<std::exception_ptr> _errors;
    std::string _message;
};

// What can be told about an exception. A nested one (std::throw_with_nested) or the parts of an aggregate are inner
// ones.
struct ErrorDetails {
    std::string type;    // full name with dots, as "Vantor.Core.Util.X"
    std::string message;
    std::string trace;    // may be empty
    std::vector<ErrorDetails> inner;
};
ErrorDetails Describe(const std::exception_ptr& error);
std::string ToText(const ErrorDetails& details);    // "type: message", and a line for each inner one

}    // namespace engine
