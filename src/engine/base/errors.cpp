#include "engine/base/errors.h"

#include <cxxabi.h>

#include "engine/base/type_name.h"

namespace engine {

namespace {

// std::throw_with_nested throws a type of its own around the real one.
std::string RealTypeName(std::type_index type) {
    constexpr std::string_view wrapper = "std._Nested_exception<";
    std::string name = FullTypeName(type);
    return name.starts_with(wrapper) ? name.substr(wrapper.size(), name.size() - wrapper.size() - 1) : name;
}

void Append(std::string& text, const ErrorDetails& details, int depth) {
    text += details.type;
    if (!details.message.empty()) text += ": " + details.message;
    for (const ErrorDetails& inner : details.inner) {
        text += '\n' + std::string(2 * (depth + 1), ' ');
        Append(text, inner, depth + 1);
    }
}

}    // namespace

AggregateError::AggregateError(std::vector<std::exception_ptr> errors) : _errors(std::move(errors)) {
    if (!_errors.empty()) _message = Describe(_errors.front()).message;
}

ErrorDetails Describe(const std::exception_ptr& error) {
    ErrorDetails details;
    if (!error) return details;
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        details.type = RealTypeName(typeid(exception));
        details.message = exception.what();
        if (const auto* several = dynamic_cast<const AggregateError*>(&exception))
            for (const auto& part : several->Errors()) details.inner.push_back(Describe(part));
        if (const auto* outer = dynamic_cast<const std::nested_exception*>(&exception); outer && outer->nested_ptr())
            details.inner.push_back(Describe(outer->nested_ptr()));
    } catch (...) {
        const std::type_info* type = abi::__cxa_current_exception_type();
        details.type = type ? RealTypeName(*type) : "unknown";
    }
    return details;
}

std::string ToText(const ErrorDetails& details) {
    std::string text;
    Append(text, details, 0);
    return text;
}

}    // namespace engine
