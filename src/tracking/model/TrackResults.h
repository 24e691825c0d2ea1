#pragma once
#include <vector>

#include "core_runtime/results/Result.h"
#include "tracking/model/Taxonomy.h"

namespace Vantor::Orvik::Services::Track {

using Core::Util::ErrorInfo, Core::Util::Result;
using ErrorInfoPointer = std::shared_ptr<ErrorInfo<>>;

// One flag for each call of a multi request.
struct TrackMultiResult : Result<> {
    explicit TrackMultiResult(std::vector<bool> callResults) : CallResults(std::move(callResults)) {}
    TrackMultiResult(ErrorInfoPointer error, bool isRetryable) : Result(std::move(error)), IsRetryable(isRetryable) {}

    std::vector<bool> CallResults;
    bool IsRetryable = false;
};

enum class LogBatchCallError : std::int32_t { Unknown = -1, InternalError = -2 };    // or any code of the backend
const engine::EnumNames& NamesOf(LogBatchCallError);

struct LogBatchResult {
    std::vector<Result<LogBatchCallError>> CallResults;    // in the order of the request

    static LogBatchResult Success(std::vector<Result<LogBatchCallError>> callResults) {
        return {std::move(callResults)};
    }
};

struct LogBatchError {
    bool IsRetryable = false;
};

struct TrackEventError {
    std::int32_t ErrorCode = 0;
    std::string ErrorMsg;
    bool EventHasBeenLogged = false;    // the backend kept the event, and still has a complaint

    static const TrackEventError UnknownTrackEventError;
};
inline const TrackEventError TrackEventError::UnknownTrackEventError{-1, "unknown error", /*EventHasBeenLogged=*/false};

struct LogEventsResult {
    std::vector<Result<TrackEventError>> EventResults;    // in the order of the request

    static LogEventsResult Success(std::vector<Result<TrackEventError>> eventResults) {
        return {std::move(eventResults)};
    }
};

struct LogEventsError {
    bool IsRetryable = false;
};

using LogBatchOutcome = Result<LogBatchResult, LogBatchError>;
using LogEventsOutcome = Result<LogEventsResult, LogEventsError>;

struct SendKeyResult : Result<> {
    explicit SendKeyResult(OptionalText sendKey) : SendKey(std::move(sendKey)) {}
    explicit SendKeyResult(ErrorInfoPointer error) : Result(std::move(error)) {}

    OptionalText SendKey;
};

struct AnalyticsFlowResult : Result<> {
    AnalyticsFlowResult(OptionalText analyticsFlow, bool isSandbox)
        : AnalyticsFlow(std::move(analyticsFlow)), IsSandbox(isSandbox) {}
    explicit AnalyticsFlowResult(ErrorInfoPointer error) : Result(std::move(error)) {}

    OptionalText AnalyticsFlow;
    bool IsSandbox = false;
};

// The two members of the reply about the analytics flow.
struct AnalyticsFlowResponse {
    OptionalText AnalyticsFlow{};
    bool IsSandbox = false;

    std::int32_t GetHashCode() const;
    std::string ToString() const;
    friend bool operator==(const AnalyticsFlowResponse&, const AnalyticsFlowResponse&) = default;
};

}    // namespace Vantor::Orvik::Services::Track
