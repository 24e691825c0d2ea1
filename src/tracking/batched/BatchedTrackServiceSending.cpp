#include "sdk_services/common/ServiceClient.h"
#include "tracking/batched/BatchedTrackService.h"

namespace Vantor::Orvik::Services::Track {

// How the queues of BatchedTrackService go out: flood control, the post, and what follows from its answer.

using Core::Util::BatchRetryType;

namespace {

using BatchJob = TrackQueue::EventBatcher::CancelableJob;

constexpr const char *BatchesFloodReason = "BatchesSentMaxFloodControl", *CallsFloodReason = "CallsSentMaxFloodControl";

void Cancel(BatchJob& job, const OptionalText& reason) {
    job.IsCanceled = true;
    job.CancelReason = reason;
}

// Cancels the jobs that listeners have cancelled. They were shown the calls, or the other events, in batch order.
template <class T>
void CopyCancellations(const std::vector<CancelableTrackJob<T>>& shown, std::vector<BatchJob>& jobs) {
    constexpr bool AreCalls = std::same_as<T, TrackCallBase>;
    auto next = shown.begin();
    for (auto job = jobs.begin(); job != jobs.end() && next != shown.end(); ++job) {
        if ((job->Job->TrackCall() != nullptr) != AreCalls) continue;
        if (next->IsCanceled) Cancel(*job, next->CancelReason);
        ++next;
    }
}

void CancelLast(std::int32_t count, const char* reason, std::vector<BatchJob>& jobs) {
    for (auto job = jobs.rbegin(); job != jobs.rend() && count > 0; ++job) {
        if (job->IsCanceled) continue;
        Cancel(*job, reason);
        --count;
    }
}

const Core::Net::WebErrorInfo* WebErrorIn(const ErrorInfo<>* error) {
    for (; error; error = error->InnerError.get())
        if (const auto* web = error->ErrorAs<Core::Net::WebErrorInfo>()) return web;
    return nullptr;
}

BatchRetryType RetryAfter(const engine::Task<LogEventsOutcome>& post) {
    if (post.Error() || !post.IsCompleted()) return BatchRetryType::CountedRetry;
    const LogEventsOutcome& outcome = post.Result();
    if (outcome.IsSuccessful()) return BatchRetryType::None;
    if (const auto* web = WebErrorIn(outcome.ErrorInfo().get())) {
        if (Common::ServiceClient::IsSessionRefusal(web->Response.get())) return BatchRetryType::UncountedRetry;
        // The connection was refused or reset: the backend has said nothing about the events.
        if (!web->Response || web->Response->Status() == 0) return BatchRetryType::CountedRetry;
    }
    return outcome.ErrorValue().IsRetryable ? BatchRetryType::CountedRetry : BatchRetryType::None;
}

TrackDroppedEventArgs DropOf(const TrackQueue::EventBatcher::JobDroppedEventArgs& dropped, bool isHighPriority) {
    using enum TrackEventDroppedCause;
    switch (dropped.Cause) {
        case Core::Util::JobDroppedCause::QueueSizeExceeded: return {isHighPriority, QueueSizeExceeded};
        case Core::Util::JobDroppedCause::MaxRetriesReached: return {isHighPriority, MaxRetriesReached};
        case Core::Util::JobDroppedCause::Canceled:
            if (dropped.CancelReason == CallsFloodReason) return {isHighPriority, CallsSentMaxFloodControl};
            if (dropped.CancelReason == BatchesFloodReason) return {isHighPriority, BatchesSentMaxFloodControl};
            return {isHighPriority, Canceled, dropped.CancelReason};
    }
    return {isHighPriority, Canceled, "unknown"};
}

}    // namespace

bool BatchedTrackService::CanPost() const {
    return _setup.NetStatus->IsOnline() && _setup.ServiceClient->HasUserAuth() && !_isSessionExpired;
}

void BatchedTrackService::Tick() {
    const auto self = weak_from_this().lock();    // a listener may let go of the service
    for (TrackQueue* queue : {&_normal, &_high}) {
        if (!self || _disposed) return;
        if (CanPost()) queue->Tick();
        else if (queue->TickBlocked()) RaiseOnBatchFlush(*queue, /*success=*/false);
    }
}

void BatchedTrackService::SendImmediately() {
    for (TrackQueue* queue : {&_high, &_normal}) {
        if (!IsLive()) return;
        if (CanPost()) queue->Batcher.SendBatchImmediately();
        else if (queue->Batcher.QueuedJobs() > 0) RaiseOnBatchFlush(*queue, /*success=*/false);
    }
}

void BatchedTrackService::HandleOnBeforeBatch(const TrackQueue& queue, Jobs& jobs) {
    CancelableTrackBatchEventArgs shown{.IsHighPriority = queue.IsHighPriority};
    if (OnBeforeSend.HasHandlers()) {
        for (const BatchJob& job : jobs) {
            if (job.Job->TrackCall()) shown.TrackCalls.push_back({job.Job->TrackCall()});
            else shown.TrackEvents.push_back({job.Job});
        }
        OnBeforeSend.Raise(shown);
    }
    CopyCancellations(shown.TrackEvents, jobs);

    const BatchedTrackSettings& limits = *_setup.Settings;
    if (_batchFloodWindow.CheckFloodControl(1, limits.MaxBatchesSentBeforeFlood(), limits.FloodTime()) > 0)
        return CancelLast(static_cast<std::int32_t>(jobs.size()), BatchesFloodReason, jobs);
    CopyCancellations(shown.TrackCalls, jobs);

    const auto toSend = static_cast<std::int32_t>(std::ranges::count(jobs, false, &BatchJob::IsCanceled));
    const std::int32_t tooMany =
        _callSentFloodWindow.CheckFloodControl(toSend, limits.MaxCallsSentBeforeFlood(), limits.FloodTime());
    CancelLast(tooMany, CallsFloodReason, jobs);
}

void BatchedTrackService::HandleOnJobDropped(TrackQueue& queue,
                                             const TrackQueue::EventBatcher::JobDroppedEventArgs& dropped) {
    const TrackDroppedEventArgs drop = DropOf(dropped, queue.IsHighPriority);
    if (drop.Cause == TrackEventDroppedCause::Canceled) queue.Stored.Forget(*dropped.Job);
    else queue.Stored.KeepForNextStart(dropped.Job);
    ReportDrop(dropped.Job, drop);
}

void BatchedTrackService::SendTrackBatch(TrackQueue& queue, const TrackEventList& events, const BatchDone& done) {
    if (!CanPost()) {    // a listener of this batch has signed out, or the connection was just lost
        done(BatchRetryType::UncountedRetry);
        return RaiseOnBatchFlush(queue, /*success=*/false);
    }
    for (const Event& event : events)
        if (event->TrackCall()) event->TrackCall()->AddTag(TrackCallTag::ProcessedThroughBatchedTrackService);
    queue.Stored.BeforePost();
    const auto post = _setup.TrackService->LogEvents(events);
    // The events live as long as `done`, the queue as long as the service.
    post.WhenDone([weak = weak_from_this(), &queue, &events, done, post] {
        const BatchRetryType retry = RetryAfter(post);
        try {
            if (const auto self = weak.lock()) self->CompleteBatch(queue, events, retry, done);
        } catch (...) { engine::ReportException(); }
    });
}

void BatchedTrackService::CompleteBatch(TrackQueue& queue, const TrackEventList& events, BatchRetryType retry,
                                        const BatchDone& done) {
    const bool isOver = retry == BatchRetryType::None;
    for (const Event& event : events) {
        if (isOver) queue.Stored.Forget(*event);
        else queue.Stored.Store(event);
    }
    done(retry);
    queue.Stored.EndSettledBatches();
    if (isOver && OnAfterSent.HasHandlers()) OnAfterSent.Raise({events, queue.IsHighPriority});
    if (!_disposed) RaiseOnBatchFlush(queue, isOver);
}

void BatchedTrackService::RaiseOnBatchFlush(const TrackQueue& queue, bool success) {
    if (Core::ErrorHandling::Preconditions::False(
            _disposed, "BatchedTrackService was already disposed when calling RaiseOnBatchFlush()"))
        OnBatchFlush.RaiseGuarded({success, queue.IsHighPriority});
}

}    // namespace Vantor::Orvik::Services::Track
