#include "tracking/batched/BatchedTrackService.h"

#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/tasks/QueloExtensions.h"
#include "engine/base/console.h"
#include "tracking/transport/TrackServiceSupport.h"

namespace Vantor::Orvik::Services::Track {

namespace {

constexpr const char* ExceptionDescriptionText = "Exception has been thrown in BatchedTrackService.";

ErrorInfoPointer ErrorOfCause(TrackCallDroppedCause cause, OptionalText message) {
    return std::make_shared<ErrorInfo<TrackCallDroppedCause>>(cause, std::move(message));
}

const engine::Task<Result<>>& QueuePreconditionFailedTask() {
    static const auto task =
        Answer(Result<>(ErrorOfCause(TrackCallDroppedCause::PreconditionFailed, PreconditionFailedText)));
    return task;
}

// The two failures that every operation has, in the form of its result type.
template <class R> struct Failures {
    static R Of(ErrorInfoPointer error) {
        if constexpr (std::same_as<R, TrackMultiResult>) return R(std::move(error), /*isRetryable=*/false);
        else return R(std::move(error));
    }
    static R Disposed() {
        return Of(ErrorOfCause(TrackCallDroppedCause::ServiceDisposed, "BatchedTrackService is disposed"));
    }
    static R Thrown() { return Of(ErrorOf(ExceptionDescriptionText)); }
};

template <class R>
    requires std::same_as<R, Result<TrackEventError>> || std::same_as<R, LogEventsOutcome> ||
             std::same_as<R, LogBatchOutcome>
struct Failures<R> {
    static R Of(const char* message, ErrorInfoPointer inner, std::exception_ptr exception) {
        if constexpr (std::same_as<R, Result<TrackEventError>>)
            return R::Error(TrackEventError::UnknownTrackEventError, message, std::move(inner), std::move(exception));
        else return R::Error({.IsRetryable = false}, message, std::move(inner), std::move(exception));
    }
    static R Disposed() {
        return Of("BatchedTrackService disposed", ErrorOfCause(TrackCallDroppedCause::ServiceDisposed, {}), {});
    }
    static R Thrown() { return Of(ExceptionDescriptionText, {}, std::current_exception()); }
};

}    // namespace

BatchedTrackService::BatchedTrackService(Setup setup)
    : _setup(std::move(setup))
    , _normal(/*isHighPriority=*/false, _setup.Settings ? _setup.Settings->NormalPrioritySettings() : nullptr,
              _setup.NormalPriorityStorage,
              [this](const TrackEventList& events, BatchDone done) { SendTrackBatch(_normal, events, done); })
    , _high(/*isHighPriority=*/true, _setup.Settings ? _setup.Settings->HighPrioritySettings() : nullptr,
            _setup.HighPriorityStorage,
            [this](const TrackEventList& events, BatchDone done) { SendTrackBatch(_high, events, done); }) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(_setup.TrackService, "trackService");
    checks.NotNull(_setup.ServiceClient, "serviceClient");
    checks.NotNull(_setup.NetStatus, "netStatus");
    checks.NotNull(_setup.HeartBeat, "heartBeat");
    checks.NotNull(_setup.Settings, "batchedTrackSettings");
    checks.NotNull(_setup.AppLoadIdProvider, "appLoadIdProvider");
    checks.NotNull(_setup.AppTransparencyProvider, "appTransparencyProvider");
    checks.NotNull(_setup.Hooks, "trackHooks");
    _disposed = !checks.IsSuccessful();
    if (_disposed) return;

    _subscriptions.Add(_setup.HeartBeat->HeartBeat, [this] { Tick(); });
    _subscriptions.Add(_setup.ServiceClient->SessionExpired, [this] { _isSessionExpired = true; });
    _subscriptions.Add(_setup.ServiceClient->Ready, [this] { _isSessionExpired = false; });
    for (TrackQueue* queue : {&_normal, &_high}) {
        _subscriptions.Add(queue->Batcher.OnBeforeBatch,
                           [this, queue](auto& batch) { HandleOnBeforeBatch(*queue, batch.Jobs); });
        _subscriptions.Add(queue->Batcher.OnJobDropped,
                           [this, queue](const auto& dropped) { HandleOnJobDropped(*queue, dropped); });
        if (queue->Storage)
            _subscriptions.Add(queue->Storage->OnTrackEventsLoaded,
                               [this](const auto& loaded) { HandleTrackEventsLoaded(loaded); });
    }
    // Last: a storage may hand its events back inside Init.
    for (const TrackQueue* queue : {&_normal, &_high})
        if (queue->Storage) queue->Storage->Init();
}

void BatchedTrackService::Dispose() {
    if (_disposed.exchange(true)) return;
    for (TrackQueue* queue : {&_normal, &_high}) queue->Batcher.Dispose();
    for (const TrackQueue* queue : {&_normal, &_high})
        if (queue->Storage) queue->Storage->Dispose();
}

bool BatchedTrackService::IsLive() const { return Core::ErrorHandling::Preconditions::False(_disposed, "disposed"); }

template <class Operation> auto BatchedTrackService::Guarded(Operation operation) {
    using Fail = Failures<std::decay_t<decltype(operation().Result())>>;
    if (!IsLive()) return Answer(Fail::Disposed());
    try {
        return operation();
    } catch (...) { return Answer(Fail::Thrown()); }
}

template <class Args> engine::Task<Result<>> BatchedTrackService::QueueWhenReady(const Args& args) {
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(
        _setup.ServiceClient->WaitForReady(), [args, weak = weak_from_this()] {
            const auto self = weak.lock();
            if (!self) return Answer(Failures<Result<>>::Disposed());
            return self->Guarded([&] {
                Args whole = WithOwnPlayer(args, *self->_setup.ServiceClient);
                return OwnPlayerIn(whole) ? self->Queue(whole) : QueuePreconditionFailedTask();
            });
        });
}

engine::Task<Result<>> BatchedTrackService::LogCall(const TrackCallArgs& call) {
    return Guarded([&] {
        if (call.Api() == TrackApi::LogMessage) return QueueWhenReady(call.As<MessageArgs>());
        if (call.Api() == TrackApi::LogMessageClick) return QueueWhenReady(call.As<MessageClickArgs>());
        return Queue(call);
    });
}

engine::Task<Result<>> BatchedTrackService::Queue(const TrackCallArgs& args) {
    if (AddTrackCall(_setup.TrackService->GetTrackCallFactory()->Create(args))) return SuccessTask();
    // Without its arguments: they may be personal data.
    if (_setup.Settings->LogInvalidTrackCalls())
        engine::console.Warning("Invalid track call: " + std::string(args.Api().TrackType));
    return QueuePreconditionFailedTask();
}

engine::Task<Result<TrackEventError>> BatchedTrackService::LogEvent(std::shared_ptr<TrackEventBase> trackEvent) {
    return Guarded([&] {
        AddTrackEvent(trackEvent);
        return Answer(Result<TrackEventError>::Success());
    });
}

engine::Task<LogEventsOutcome> BatchedTrackService::LogEvents(const TrackEventList& trackEvents) {
    return Guarded([&] {
        for (const Event& event : trackEvents) AddTrackEvent(event);
        return Answer(
            LogEventsOutcome(LogEventsResult::Success(std::vector<Result<TrackEventError>>(trackEvents.size()))));
    });
}

engine::Task<LogBatchOutcome> BatchedTrackService::LogBatch(const TrackCallList& trackCalls) {
    using CallResult = Result<LogBatchCallError>;
    return Guarded([&] {
        std::vector<CallResult> results;
        for (const auto& call : trackCalls)
            results.push_back(AddTrackCall(call) ? CallResult::Success()
                                                 : CallResult::Error(LogBatchCallError::Unknown));
        return Answer(LogBatchOutcome(LogBatchResult::Success(std::move(results))));
    });
}

engine::Task<TrackMultiResult> BatchedTrackService::LogMulti(const TrackCallList& trackCalls) {
    return Guarded([&] {
        std::vector<bool> added;
        for (const auto& call : trackCalls) added.push_back(AddTrackCall(call));
        return Answer(TrackMultiResult(std::move(added)));
    });
}

engine::Task<Result<>> BatchedTrackService::LogWindowsAdTracking() {
    if (_setup.AppTransparencyProvider) _setup.AppTransparencyProvider->LogWindowsAdTracking(*this);
    return SuccessTask();
}

engine::Task<SendKeyResult> BatchedTrackService::BuildSendKey(const BuildSendKeyArgs& args) {
    return Guarded([&] { return _setup.TrackService->BuildSendKey(args); });
}

engine::Task<SendKeyResult> BatchedTrackService::RebuildSendKey(const RebuildSendKeyArgs& args) {
    return Guarded([&] { return _setup.TrackService->RebuildSendKey(args); });
}

engine::Task<AnalyticsFlowResult> BatchedTrackService::GetAnalyticsFlow(const std::string& appId) {
    return Guarded([&] { return _setup.TrackService->GetAnalyticsFlow(appId); });
}

engine::Task<AnalyticsFlowResult> BatchedTrackService::GetSandboxAndAnalyticsFlow(const std::string& appId) {
    return Guarded([&] { return _setup.TrackService->GetSandboxAndAnalyticsFlow(appId); });
}

std::shared_ptr<TrackCallFactoryBase> BatchedTrackService::GetTrackCallFactory() {
    return IsLive() ? _setup.TrackService->GetTrackCallFactory() : nullptr;
}

OptionalLong BatchedTrackService::AppLoadId() {
    return IsLive() ? _setup.AppLoadIdProvider->ColdAppLoadId(*this) : std::nullopt;
}

OptionalLong BatchedTrackService::CurrentAppLoadId() {
    return IsLive() ? _setup.AppLoadIdProvider->CurrentAppLoadId(*this) : std::nullopt;
}

OptionalLong BatchedTrackService::InitializeAppLoadId(std::string_view action, bool analyticsTriggered) {
    return IsLive() ? _setup.AppLoadIdProvider->InitializeAppLoadId(*this, action, analyticsTriggered) : std::nullopt;
}

OptionalLong BatchedTrackService::RefreshAppLoadId(std::string_view action, bool analyticsTriggered) {
    return IsLive() ? _setup.AppLoadIdProvider->RefreshAppLoadId(*this, action, analyticsTriggered) : std::nullopt;
}

OptionalText BatchedTrackService::CurrentKesh() const { return KeshTextOf(_setup.ServiceClient); }
OptionalText BatchedTrackService::CurrentPlayerId() const { return PlayerIdTextOf(_setup.ServiceClient); }

void BatchedTrackService::PauseBatchers() {
    _normal.Batcher.Pause();
    _high.Batcher.Pause();
}

void BatchedTrackService::ResumeBatchers() {
    _normal.Batcher.Resume();
    _high.Batcher.Resume();
}

}    // namespace Vantor::Orvik::Services::Track
