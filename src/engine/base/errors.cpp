#include "engine/base/errors.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <mutex>
#include <utility>

#include "engine/base/type_name.h"

namespace engine {

namespace {

// An exception doesn't know where it was made, so the latest ones of all threads are noted here.
struct Origin {
    const void* exception;
    std::array<void*, 12> calls;    // the innermost first, null behind the last
};
constinit std::mutex originsMutex;
constinit std::array<Origin, 256> origins{};
constinit std::size_t originCount = 0;

void NoteOrigin(const void* exception, const void* maker) {
    std::array<void*, 16> calls{};    // a few of them only lead here
    const auto end = calls.begin() + backtrace(calls.data(), calls.size());
    const auto begin = std::find(calls.begin(), end, maker);
    std::lock_guard lock(originsMutex);
    Origin& origin = origins[originCount++ % origins.size()] = {exception, {}};
    std::copy_n(begin, std::min<std::size_t>(end - begin, origin.calls.size()), origin.calls.begin());
}

std::string TraceOf(const void* exception) {
    Origin origin{};
    {
        std::lock_guard lock(originsMutex);
        // From the latest on: others may have been at the same address before.
        for (std::size_t i = 1; i <= origins.size() && origin.exception != exception; ++i)
            origin = origins[(originCount - i) % origins.size()];
    }
    if (origin.exception != exception) return "";
    std::string trace;
    const void* module = nullptr;
    for (const void* next : origin.calls) {
        Dl_info found;
        if (!dladdr(next, &found)) break;
        if (std::exchange(module, found.dli_fbase) != found.dli_fbase) {
            const std::string_view path = found.dli_fname;
            if (!trace.empty()) trace += '\n';
            trace += path.substr(path.rfind('/') + 1);
        }
        // One less than where the call returns to: that may belong to another function.
        trace += fmt::format(" {:#x}", static_cast<const char*>(next) - static_cast<const char*>(module) - 1);
    }
    return trace;
}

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
        details.trace = TraceOf(dynamic_cast<const void*>(&exception));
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

// Found before the C++ library's own, which it calls. Each exception begins here, also those that the library throws.
extern "C" void* __cxxabiv1::__cxa_allocate_exception(std::size_t size) noexcept {
    static const auto original =
        reinterpret_cast<decltype(&__cxa_allocate_exception)>(dlsym(RTLD_NEXT, "__cxa_allocate_exception"));
    void* exception = original(size);
    engine::NoteOrigin(exception, __builtin_return_address(0));
    return exception;
}
