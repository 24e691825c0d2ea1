#pragma once
#include <string>
#include <utility>
#include <vector>

#include "core_runtime/tasks/Outcomes.h"
#include "core_runtime/tasks/QueloExtensions.h"
#include "sdk_services/common/ServiceClientResult.h"

namespace Vantor::Orvik::Services::Common::ServiceUtils {

// Converts the result of a call to the backend to that of a package's own operation.

using Core::Util::ErrorInfo;
using Core::Util::Result;

// Texts of the backend's error headers with the errors they stand for. The first that occurs in them counts.
template <class E> using ErrorTable = std::vector<std::pair<std::string, E>>;

struct ErrorHeaders {
    std::string Category, Message;    // empty when missing

    static ErrorHeaders Of(const Core::Net::IWebResponse& response);
    bool IsEmpty() const { return Category.empty() && Message.empty(); }
    std::string Joined() const { return Category + "|" + Message; }
};

bool IsNetworkConnectionProblemOrInternetIsUnreachable(const std::shared_ptr<ErrorInfo<>>& errorInfo);

namespace Details {

struct ErrorBody {
    std::int32_t Code;
    std::string Message;
};
ErrorBody ReadErrorBody(const engine::ValueMap& reply);                   // throws when there is none
std::optional<std::int32_t> ReadStatus(const engine::ValueMap& reply);    // throws when it is no number

template <class E> const E* FindError(const ErrorTable<E>& errors, const ErrorHeaders& headers) {
    const std::string joined = headers.Joined();
    for (const auto& [text, error] : errors)
        if (joined.find(text) != std::string::npos) return &error;
    return nullptr;
}

template <class E, class... Rest> std::shared_ptr<ErrorInfo<E>> Info(E error, Rest... rest) {
    return std::make_shared<ErrorInfo<E>>(error, std::move(rest)...);
}

template <class E>
std::shared_ptr<ErrorInfo<E>> ErrorOfHeaders(const ServiceCallResult& failure, const ErrorTable<E>& errors,
                                             E unknownError, E internalError) {
    if (!failure.Response) return Info(internalError, "No response.", failure.ErrorInfo());
    const auto headers = ErrorHeaders::Of(*failure.Response);
    if (const E* error = FindError(errors, headers)) return Info(*error, headers.Message, failure.ErrorInfo());
    if (headers.IsEmpty())
        return Info(internalError, "Error occurred, but no error headers were provided.", failure.ErrorInfo());
    return Info(unknownError, "Error unrecognized: " + headers.Joined(), failure.ErrorInfo());
}

// What `map` makes of the call's result; an error when the task has none.
template <class R, class T, class E, class Map>
engine::Task<R> WhenEnded(const engine::Task<ServiceClientResult<T>>& task, std::string operation, E internalError,
                          Map map) {
    return Core::Tasks::QueloExtensions::Callback(task, [=](const engine::Task<ServiceClientResult<T>>& done) -> R {
        if (done.IsCompleted()) return map(done.Result());
        if (const auto error = done.Error())
            return R::Error(internalError, operation + " antecedent was faulted.", /*innerError=*/nullptr, error);
        return R::Error(internalError, operation + " antecedent was canceled.");
    });
}

template <class OnSuccess, class T, class E>
using ResultOf = Result<std::decay_t<std::invoke_result_t<const OnSuccess&, const T&>>, E>;

}    // namespace Details

// --- completion

template <class T>
engine::Task<ServiceClientResult<T>> CallbackDisposeRequestOnSuccess(const engine::Task<ServiceClientResult<T>>& task) {
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(task,
                                                                 [](const engine::Task<ServiceClientResult<T>>& done) {
                                                                     const auto& result = done.Result();
                                                                     if (result.PeekSuccessful() && result.Request)
                                                                         result.Request->Dispose();
                                                                     return result;
                                                                 });
}

// For a result that nobody looks at.
template <std::derived_from<Result<>> R> void IgnoreErrors(const engine::Task<R>& task) {
    task.WhenDone([task] {
        if (task.IsCompleted()) task.Result().PreventUncheckedError();
    });
}

// As IgnoreErrors, and the task's own failure counts as seen.
template <std::derived_from<Result<>> R> void DiscardErrors(const engine::Task<R>& task) {
    IgnoreErrors(task);
    Core::Tasks::Forget(task);
}

// --- of a result

// errorResult takes the error as std::shared_ptr<ErrorInfo<>>, and may take whether the call can be tried again.
template <class T, class OnSuccess, class OnError>
auto ExtractResponse(const ServiceClientResult<T>& content, OnSuccess successResult, OnError errorResult)
    -> std::decay_t<std::invoke_result_t<OnSuccess&, const T&>> {
    const auto fail = [&](std::shared_ptr<ErrorInfo<>> error, [[maybe_unused]] bool isRetryable) {
        if constexpr (std::invocable<OnError&, std::shared_ptr<ErrorInfo<>>, bool>)
            return errorResult(error, isRetryable);
        else return errorResult(error);
    };
    if (!content.IsSuccessful()) return fail(content.ErrorInfo(), content.IsRetryable);
    try {
        return successResult(content.ResponseValue);
    } catch (...) {
        return fail(
            std::make_shared<ErrorInfo<>>("Unexpected response.", /*innerError=*/nullptr, std::current_exception()),
            /*isRetryable=*/false);
    }
}

// errorResult takes a std::shared_ptr<ErrorInfo<E>>. What successResult throws goes on to the caller.
template <class T, class E, class OnSuccess, class OnError>
auto ExtractResponse(const ServiceClientResult<T>& content, const ErrorTable<E>& errors, E unknownError,
                     E internalError, OnSuccess successResult, OnError errorResult)
    -> std::decay_t<std::invoke_result_t<OnSuccess&, const T&>> {
    using Details::Info;
    if (content.IsSuccessful()) return successResult(content.ResponseValue);
    const auto cause = content.ErrorInfo();
    if (!content.Response) return errorResult(Info(internalError, "No response.", cause));
    const auto headers = ErrorHeaders::Of(*content.Response);
    if (const E* error = Details::FindError(errors, headers)) return errorResult(Info(*error, headers.Message));
    if (headers.IsEmpty() || IsNetworkConnectionProblemOrInternetIsUnreachable(cause))
        return errorResult(Info(internalError, cause->Message, cause));
    return errorResult(Info(unknownError, headers.Message));
}

// The error under "error" or "error_data"; throws when it has no code or no message. Only an enumeration with names
// has known codes.
template <class E> std::shared_ptr<ErrorInfo<E>> GetErrorInfo(const engine::ValueMap& dictionary, E unknownError) {
    const auto [code, message] = Details::ReadErrorBody(dictionary);
    if constexpr (engine::NamedEnum<E>)
        for (const auto& member : NamesOf(unknownError).Members())
            if (member.value == code) return Details::Info(static_cast<E>(code), message);
    return Details::Info(unknownError, engine::Format("[Unknown Error Code: {0}] {1}", code, message));
}

// --- of a task; the returned task has a result even if that one failed

template <class T, class E, class OnSuccess>
auto ExtractResponse(const engine::Task<ServiceClientResult<T>>& task, E unknownError, E internalError,
                     OnSuccess successResult) {
    using R = Details::ResultOf<OnSuccess, T, E>;
    return Details::WhenEnded<R>(task, "ExtractResponse", internalError, [=](const ServiceClientResult<T>& content) {
        if (!content.IsSuccessful())
            return R::Error(internalError, "ExtractResponse antecedent was not successful.", content.ErrorInfo());
        try {
            return R::Success(successResult(content.ResponseValue));
        } catch (...) {
            return R::Error(unknownError, "An exception occurred while parsing the response.", /*innerError=*/nullptr,
                            std::current_exception());
        }
    });
}

template <class T, class E, class OnSuccess>
auto ExtractResponse(const engine::Task<ServiceClientResult<T>>& task, const ErrorTable<E>& errors, E unknownError,
                     E internalError, OnSuccess successResult) {
    using R = Details::ResultOf<OnSuccess, T, E>;
    return Details::WhenEnded<R>(task, "ExtractResponse", internalError, [=](const ServiceClientResult<T>& content) {
        if (content.IsSuccessful()) return R::Success(successResult(content.ResponseValue));
        return R::Error(Details::ErrorOfHeaders(content, errors, unknownError, internalError));
    });
}

// By the reply's "status" or "status_code".
template <class E>
engine::Task<Result<E>> CheckIfResponseSuccessful(const engine::Task<JsonResult>& task, E unknownError,
                                                  E internalError) {
    using R = Result<E>;
    return Details::WhenEnded<R>(task, "CheckIfResponseSuccessful", internalError, [=](const JsonResult& content) {
        if (!content.IsSuccessful()) return R::Error(internalError, std::nullopt, content.ErrorInfo());
        try {
            const auto status = Details::ReadStatus(content.ResponseValue);
            if (!status) return R::Error(internalError, "Unable to parse status/status_code from response data.");
            return *status == 0 ? R::Success() : R::Error(GetErrorInfo(content.ResponseValue, unknownError));
        } catch (const std::exception&) {
            return R::Error(internalError, "Unable to parse error info", /*innerError=*/nullptr,
                            std::current_exception());
        }
    });
}

// By the error headers.
template <class T, class E>
engine::Task<Result<E>> CheckIfResponseSuccessful(const engine::Task<ServiceClientResult<T>>& task,
                                                  const ErrorTable<E>& errors, E unknownError, E internalError) {
    using R = Result<E>;
    return Details::WhenEnded<R>(
        task, "CheckIfResponseSuccessful", internalError, [=](const ServiceCallResult& content) {
            if (content.IsSuccessful()) return R::Success();
            return R::Error(Details::ErrorOfHeaders(content, errors, unknownError, internalError));
        });
}

}    // namespace Vantor::Orvik::Services::Common::ServiceUtils
