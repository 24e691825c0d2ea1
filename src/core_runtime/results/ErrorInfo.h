#pragma once
#include <exception>
#include <memory>
#include <optional>
#include <string>

#include "core_runtime/util/TextOf.h"

namespace Vantor::Core::Util {

template <class TError = void> class ErrorInfo;

// Why an operation failed. Its message is the first there is of: the one given, the error value's text, the inner
// error's message, the exception's message.
template <> class ErrorInfo<void> {
public:
    explicit ErrorInfo(std::optional<std::string> message = {}, std::shared_ptr<ErrorInfo> innerError = {},
                       std::exception_ptr exception = {});
    virtual ~ErrorInfo() = default;

    // The error value; none when it is of another type.
    template <class TError> const TError* ErrorAs() const {
        const auto* typed = dynamic_cast<const ErrorInfo<TError>*>(this);
        return typed ? &typed->Error : nullptr;
    }
    std::string ToString() const;

    std::string Message;
    std::exception_ptr Exception;
    std::shared_ptr<ErrorInfo> InnerError;

private:
    virtual std::string ErrorText() const { return {}; }
};

template <class TError> class ErrorInfo : public ErrorInfo<> {
    static_assert(!std::is_enum_v<TError> || engine::NamedEnum<TError>, "messages name the error, not its number");

public:
    explicit ErrorInfo(TError error, std::optional<std::string> message = {},
                       std::shared_ptr<ErrorInfo<>> innerError = {}, std::exception_ptr exception = {})
        : ErrorInfo<>(message || IsAbsent(error) ? std::move(message) : TextOf(error), std::move(innerError),
                      std::move(exception))
        , Error(std::move(error)) {}

    TError Error;

private:
    std::string ErrorText() const override { return TextOf(Error); }
};

}    // namespace Vantor::Core::Util
