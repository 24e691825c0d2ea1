/*
 * Packs a list of calls or events into one JSON body and posts it as a single request. LogMulti
 * and LogMultiCount write a flat array through SendMulti, while LogBatch and LogEvents group their
 * records by batch uuid in a RequestBatches that lives for one request. In each case the list
 * comes first, the standard properties follow in the same object, and Post adds the app-load id
 * and closes it. Batch positions are stored on the items themselves, so they outlast the request.
 */
#include <deque>

#include "core_runtime/tasks/QueloExtensions.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/base/guid.h"
#include "tracking/calls/TrackServiceConstants.h"
#include "tracking/transport/TrackReplies.h"
#include "tracking/transport/TrackServiceJson.h"
#include "tracking/transport/TrackServiceSupport.h"

namespace Vantor::Orvik::Services::Track {

// The requests of TrackServiceJson that carry lists of calls or events.

namespace Key = TrackServiceConstants;
using Core::Tasks::QueloExtensions::CallbackOrForwardErrors;

namespace {

constexpr const char* NoStandardPropertiesText = "Failed to write standard properties to service request";

// A null pointer is rejected too, as dynamic_cast gives null for it. The throw ends in Guarded, so
// one bad call fails the whole list and nothing is posted.
const JsonTrackCall& AsJsonCall(const std::shared_ptr<TrackCallBase>& call) {
    const auto* json = dynamic_cast<const JsonTrackCall*>(call.get());
    if (!json || !json->IsValid()) throw std::invalid_argument("The call is not a valid JsonTrackCall.");
    return *json;
}

// Members refers to JSON owned by the item, so a record is written out at once and not kept.
struct ListRecord {
    const JsonFragment& Members;
    std::string TelvoEvent;
    OptionalInt Index;
    const TrackCallBase* Call;    // null if the event wraps no call

    void WriteTo(JsonFragment& json) const {
        json.ObjectBegin();
        json.Write(Members);
        json.Put(Key::TelvoEvent, TelvoEvent);
        TrackUtils::PutIfSet(json, Key::Index, Index);
        // Call has to be tested first, as an event may wrap none. The time is that of writing the
        // record, not of making the call.
        if (Call && Call->HasTag(TrackCallTag::HeartbeatStat))
            json.Put(Key::Phylum, Core::Util::TimeUtil::CurrentTimestamp());
        json.ObjectEnd();
    }
};

// The records of one request by batch, in the order in which each batch first occurs.
class RequestBatches {
public:
    // The batch position for an item that has none.
    const std::string& NewUuid() const { return _newUuid; }
    // Counts only the items that came without a position: if the second of three already has one,
    // the first and third get 0 and 1.
    std::int32_t TakeNewIndex() { return _nextIndex++; }

    // The record joins the batch with its uuid, or opens a new one at the end. Uuids A, B, A give
    // two batches: A with the first and third records, then B with the second.
    void Add(const std::string& uuid, const ListRecord& record) {
        auto batch = std::ranges::find(_batches, uuid, &Batch::Uuid);
        if (batch == _batches.end()) batch = _batches.insert(batch, {uuid, {}});
        record.WriteTo(batch->Records);
    }

    // The outer object is left open for the standard properties and the app-load id. An empty list
    // gives an empty "batches" array.
    JsonFragment OpenBody() const {
        JsonFragment body;
        body.ObjectBegin();
        body.ObjectKey("batches");
        body.ArrayBegin();
        for (const Batch& batch : _batches) {
            body.ObjectBegin();
            body.Put("batchUuid", batch.Uuid);
            body.ObjectKey("records");
            body.ArrayBegin();
            body.Write(batch.Records);
            body.ArrayEnd();
            body.ObjectEnd();
        }
        body.ArrayEnd();
        return body;
    }

private:
    struct Batch {
        std::string Uuid;
        JsonFragment Records;
    };

    // One uuid per request, so all items that get a new position share a batch.
    const std::string _newUuid = engine::Guid::Random().ToText();
    std::int32_t _nextIndex = 0;
    std::deque<Batch> _batches;
};

}    // namespace

// A call with this tag raises no hook here, so callers can pass each call without looking at its
// tags.
void TrackServiceJson::CountGenerated(const TrackCallBase& call) const {
    if (!call.HasTag(TrackCallTag::ProcessedThroughBatchedTrackService))
        _setup.Hooks->RaiseTrackCallsGenerated(call.TrackType());
}

engine::Task<TrackMultiResult> TrackServiceJson::LogMulti(const TrackCallList& trackCalls) {
    return SendMulti("/track/logMulti", Key::Data, [&](JsonFragment& body) {
        for (const auto& item : trackCalls) {
            const JsonTrackCall& call = AsJsonCall(item);
            CountGenerated(call);
            // The index stays unset, as these records belong to no batch.
            ListRecord{*call.Json(), call.TrackType(), {}, &call}.WriteTo(body);
        }
    });
}

engine::Task<TrackMultiResult> TrackServiceJson::LogMultiCount(const TrackCallList& trackCalls) {
    return SendMulti("/track/logMultiCount", Key::Logs, [&](JsonFragment& body) {
        for (const auto& call : trackCalls) {
            body.ObjectBegin();
            body.Write(*AsJsonCall(call).Json());
            body.ObjectEnd();
        }
        // Raised once for the whole list and after the loop, so a list with an invalid call counts
        // nothing. Tags play no part here, unlike in CountGenerated.
        _setup.Hooks->RaiseTrackCallsGenerated(TrackApi::LogCount.TrackType,
                                               static_cast<std::int32_t>(trackCalls.size()));
    });
}

engine::Task<TrackMultiResult> TrackServiceJson::SendMulti(const std::string& path, std::string_view listKey,
                                                           const std::function<void(JsonFragment&)>& writeRecords) {
    return Guarded(
        [&] {
            JsonFragment body;
            body.ObjectBegin();
            body.ObjectKey(listKey);
            body.ArrayBegin();
            writeRecords(body);
            body.ArrayEnd();
            // The array must be closed by now, so that the standard properties stand beside the
            // list and not in it.
            if (!_setup.StandardPropsStrategy->Write(body))
                return Answer(TrackMultiResult(ErrorOf(NoSessionText), /*isRetryable=*/false));
            return CallbackOrForwardErrors(Post(path, body), [](const auto& reply) {
                return TrackReplies::ExtractTrackMultiResult(reply.Result());
            });
        },
        [] { return TrackMultiResult(ErrorOf(ServiceExceptionText), /*isRetryable=*/false); });
}

// The second lambda runs inside the catch block of Guarded, which is why std::current_exception
// still finds the exception there.
engine::Task<LogBatchOutcome> TrackServiceJson::LogBatch(const TrackCallList& trackCalls) {
    return Guarded([&] { return SendBatch(trackCalls); },
                   [] { return LogBatchOutcome::Error({}, ServiceExceptionText, {}, std::current_exception()); });
}

engine::Task<LogBatchOutcome> TrackServiceJson::SendBatch(const TrackCallList& trackCalls) {
    RequestBatches batches;
    for (const auto& call : trackCalls) {
        // AsJsonCall has to come first: it throws for a null call, which the lines below
        // dereference.
        const JsonFragment& members = *AsJsonCall(call).Json();
        CountGenerated(*call);
        // A call that already has a uuid, say from an earlier attempt, keeps both uuid and index.
        if (call->BatchUuid.empty()) {
            call->BatchUuid = batches.NewUuid();
            call->BatchIndex = batches.TakeNewIndex();
        }
        batches.Add(call->BatchUuid, {members, call->TrackType(), call->BatchIndex, call.get()});
    }
    JsonFragment body = batches.OpenBody();
    if (!_setup.StandardPropsStrategy->Write(body)) return Answer(LogBatchOutcome::Error({}, NoStandardPropertiesText));
    // The list is captured by copy because the reply may come after the caller's list is gone.
    return CallbackOrForwardErrors(Post("/track/logBatch", body), [trackCalls](const auto& reply) {
        return TrackReplies::ExtractLogBatchResult(trackCalls, reply.Result());
    });
}

engine::Task<LogEventsOutcome> TrackServiceJson::LogEvents(const TrackEventList& trackEvents) {
    return Guarded([&] { return SendEvents(trackEvents); },
                   [] { return LogEventsOutcome::Error({}, ServiceExceptionText, {}, std::current_exception()); });
}

engine::Task<LogEventsOutcome> TrackServiceJson::SendEvents(const TrackEventList& trackEvents) {
    RequestBatches batches;
    for (const auto& item : trackEvents) {
        auto* event = dynamic_cast<TrackEvent*>(item.get());
        // A null or foreign event gives a failed answer here instead of a throw, and ends the
        // whole list before anything is posted.
        if (!Core::ErrorHandling::Preconditions::True(event && event->IsValid(), "tEvent is TrackEvent"))
            return Answer(LogEventsOutcome::Error({}, PreconditionFailedText));
        if (event->TrackCall()) CountGenerated(*event->TrackCall());
        if (!event->HasBatchPosition()) event->BatchUuidAndIndex(batches.NewUuid(), batches.TakeNewIndex());
        const std::string& version = event->EventVersion();
        // The name "open" with version "2" becomes "open.2", and without a version it stays
        // "open".
        const std::string name = version.empty() ? event->EventName() : event->EventName() + "." + version;
        batches.Add(event->BatchUuid(), {*event->Data(), name, event->BatchIndex(), event->TrackCall().get()});
    }
    JsonFragment body = batches.OpenBody();
    if (!_setup.StandardPropsStrategy->Write(body))
        return Answer(LogEventsOutcome::Error({}, NoStandardPropertiesText));
    return CallbackOrForwardErrors(Post("/track/events", body), [trackEvents](const auto& reply) {
        return TrackReplies::ExtractLogEventsResult(trackEvents, reply.Result());
    });
}

engine::Task<Result<TrackEventError>> TrackServiceJson::LogEvent(std::shared_ptr<TrackEventBase> trackEvent) {
    // The event travels as a list of one, so its result is the first of a successful outcome.
    return CallbackOrForwardErrors(LogEvents({std::move(trackEvent)}), [](const auto& logged) {
        const LogEventsOutcome& outcome = logged.Result();
        if (outcome.IsSuccessful()) return outcome.SuccessValue().EventResults.front();
        const auto error = outcome.ErrorInfo();
        const TrackEventError& unknown = TrackEventError::UnknownTrackEventError;
        // An exception caught by Guarded is passed on as such. A failure without one keeps the
        // original error as the cause.
        return error->Exception ? Result<TrackEventError>::Error(unknown, ServiceExceptionText, {}, error->Exception)
                                : Result<TrackEventError>::Error(unknown, {}, error);
    });
}

}    // namespace Vantor::Orvik::Services::Track
