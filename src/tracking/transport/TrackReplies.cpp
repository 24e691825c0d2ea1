/*
 * Turns replies of the tracking backend into typed results. Text replies go through ReadText,
 * which passes the content to ExtractResponse with one function for a readable reply and one for a
 * failure. For batches, the reply is parsed once and each sent item then looks up its own verdict
 * by uuid and index. A batch outcome can therefore be a success while single items in it failed.
 */
#include "tracking/transport/TrackReplies.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "core_runtime/util/StringUtil.h"
#include "engine/base/console.h"
#include "sdk_services/replies/ServiceUtils.h"
#include "tracking/transport/BatchReply.h"

namespace Vantor::Orvik::Services::Track::TrackReplies {

namespace {

namespace Json = Core::JsonUtil::Json;
using Common::ServiceUtils::ExtractResponse;
using Core::Util::StringUtil::ParseBool;

constexpr std::int32_t HttpOk = 200, FirstHttpError = 400;

// Like ExtractResponse, but logs an error when the reply can't be read.
template <class Read, class Fail> auto ReadText(const TextResult& content, Read read, Fail fail) {
    const auto readOrTell = [&](const std::string& text) {
        try {
            return read(text);
        } catch (const std::exception& error) {
            engine::console.Error(std::string("A reply of the tracking backend is unreadable: ") + error.what());
            // Thrown on after logging, so ExtractResponse still learns that reading failed.
            throw;
        }
    };
    return ExtractResponse(content, readOrTell, fail);
}

template <class Outcome> Outcome FailedToExtract(ErrorInfoPointer error, bool isRetryable) {
    return Outcome::Error({.IsRetryable = isRetryable}, "Failed to extract response", std::move(error));
}

// A batch that isn't listed, or a record missing from a batch with code 200, means the call was
// accepted. If the batch has code 200 and lists index 1 alone, the call at index 3 succeeds; with
// code 500, both get the batch's own error.
Result<LogBatchCallError> ResultOf(const TrackCallBase& call, const BatchReply& reply) {
    const auto* batch = reply.BatchResponseByBUuid(call.BatchUuid);
    const BatchReply::Verdict* failure = batch;
    if (batch && batch->HttpCode == HttpOk) failure = batch->RecordResponseByIndex(call.BatchIndex);
    if (!failure) return {};
    return Result<LogBatchCallError>::Error(static_cast<LogBatchCallError>(failure->ErrorCode), failure->ErrorMsg);
}

Result<TrackEventError> ResultOf(const TrackEventBase& event, const BatchReply& reply) {
    const auto* batch = reply.BatchResponseByBUuid(event.BatchUuid());
    const BatchReply::Verdict* failure = batch;
    // From 400 up the batch's verdict applies to all its events; below that the event's own record
    // decides.
    if (batch && batch->HttpCode < FirstHttpError) failure = batch->RecordResponseByIndex(event.BatchIndex());
    if (!failure) return {};
    return Result<TrackEventError>::Error(
        TrackEventError{failure->ErrorCode, failure->ErrorMsg, failure->HttpCode < FirstHttpError});
}

template <class Item>
auto ResultsOf(const std::vector<std::shared_ptr<Item>>& items, const std::string& text, BatchReply::Kind kind) {
    const auto reply = BatchReply::ParseOrThrow(Json::Deserialize(text), kind);
    // One result per item, in the order of the items. The front item is named for its type and
    // never evaluated, so an empty list is allowed.
    std::vector<decltype(ResultOf(*items.front(), reply))> results;
    for (const auto& item : items) results.push_back(ResultOf(*item, reply));
    return results;
}

// A null or a reply that isn't an array fails the whole reply, since the flags are matched to
// calls by position and none may be skipped.
TrackMultiResult ReadFlags(const std::string& text) {
    const auto elements = Json::Deserialize(text).List();
    if (!elements) throw std::runtime_error("The reply is not an array.");
    std::vector<bool> flags;
    for (const engine::Value& element : *elements) {
        if (element.IsNone()) throw std::runtime_error("The reply holds a null.");
        // A flag may come as a JSON boolean or as text; text that can't be read as a flag counts
        // as false.
        flags.push_back(element == engine::Value(true) || (element.Text() && ParseBool(*element.Text(), false)));
    }
    return TrackMultiResult(std::move(flags));
}

}    // namespace

Result<> ExtractCallResult(const TextResult& content) {
    return ReadText(
        content,
        [](const std::string& text) {
            // The match is exact: "True" or "true" with a trailing space is an error that carries
            // the reply text.
            if (text == "true") return Result<>::Success();
            return Result<>::Error(text, "Server returned unrecognized data for track call.");
        },
        [](ErrorInfoPointer error, bool) { return Result<>(std::move(error)); });
}

// Unlike ExtractCallResult, this passes on whether a failure can be retried.
TrackMultiResult ExtractTrackMultiResult(const TextResult& content) {
    return ReadText(content, ReadFlags, [](ErrorInfoPointer error, bool isRetryable) {
        return TrackMultiResult(std::move(error), isRetryable);
    });
}

// The calls must still have the uuid and index they were sent with, as nothing else links them to
// the reply.
LogBatchOutcome ExtractLogBatchResult(const TrackCallList& trackCalls, const TextResult& content) {
    const auto read = [&](const std::string& text) {
        return LogBatchOutcome(LogBatchResult::Success(ResultsOf(trackCalls, text, BatchReply::Kind::LogBatch)));
    };
    return ReadText(content, read, FailedToExtract<LogBatchOutcome>);
}

LogEventsOutcome ExtractLogEventsResult(const TrackEventList& trackEvents, const TextResult& content) {
    const auto read = [&](const std::string& text) {
        return LogEventsOutcome(LogEventsResult::Success(ResultsOf(trackEvents, text, BatchReply::Kind::LogEvents)));
    };
    return ReadText(content, read, FailedToExtract<LogEventsOutcome>);
}

SendKeyResult ExtractSendKeyResult(const TextResult& content) {
    return ReadText(
        content,
        [](const std::string& text) {
            // Parsing with both defaults tells a flag from other text. "true" passes the first
            // test and "false" the second; a key gives false, then true, and fails both. A flag is
            // a success without a key.
            const bool isAFlag = ParseBool(text, false) || !ParseBool(text, true);
            return SendKeyResult(isAFlag ? OptionalText() : text);
        },
        [](ErrorInfoPointer error, bool) { return SendKeyResult(std::move(error)); });
}

AnalyticsFlowResult ExtractAnalyticsFlowResult(const JsonResult& content) {
    namespace Read = Core::Util::CollectionsUtil;
    return ExtractResponse(
        content,
        [](const engine::ValueMap& reply) {
            // A reply without "data" is still a success, with no flow and the sandbox flag false.
            const auto data = Read::GetDictionaryOrDefault(reply, "data");
            return AnalyticsFlowResult(Read::GetString(*data, "analyticsFlow", std::nullopt),
                                       Read::GetBool(*data, "isSandbox", false));
        },
        [](ErrorInfoPointer error, bool) { return AnalyticsFlowResult(std::move(error)); });
}

}    // namespace Vantor::Orvik::Services::Track::TrackReplies
