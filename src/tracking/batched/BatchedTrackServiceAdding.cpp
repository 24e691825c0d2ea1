#include "tracking/batched/BatchedTrackService.h"
#include "tracking/calls/TrackServiceConstants.h"
#include "tracking/transport/TrackServiceSupport.h"

namespace Vantor::Orvik::Services::Track {

// How events, new and reloaded, get into the queues of BatchedTrackService.

namespace Key = TrackServiceConstants;
namespace Preconditions = Core::ErrorHandling::Preconditions;

TrackQueue& BatchedTrackService::QueueOf(const TrackEventBase& event) {
    const auto& call = event.TrackCall();
    const bool isHighPriority =
        event.HighPriority() || (call && _setup.CheckHighPriority && _setup.CheckHighPriority(*call));
    return isHighPriority ? _high : _normal;
}

bool BatchedTrackService::AddTrackCall(const std::shared_ptr<TrackCallBase>& call) {
    if (!call || !call->IsValid()) return false;
    if (Preconditions::NotNull(dynamic_cast<JsonTrackCall*>(call.get()), "call is JsonTrackCall"))
        AddTrackEvent(std::make_shared<TrackEvent>(call));
    return true;
}

void BatchedTrackService::AddTrackEvent(const Event& trackEventBase, bool newCall) {
    auto event = std::dynamic_pointer_cast<TrackEvent>(trackEventBase);
    if (!Preconditions::NotNull(event, "trackEventBase is TrackEvent") || !event->IsValid()) return;
    // An event logged a second time may still be queued, and must keep its number there.
    if (newCall && event->HasBatchPosition()) event = event->Copy();

    // All changes come before it is stored: from then on the storage's thread reads it.
    TrackQueue& queue = QueueOf(*event);
    if (newCall) Stamp(*event, queue);
    else if (!event->HasBatchPosition()) queue.AssignPosition(*event);
    WritePlayerIdIfSet(*event->Data());

    const BatchedTrackSettings& limits = *_setup.Settings;
    if (_callQueuedFloodWindow.CheckFloodControl(1, limits.MaxCallsQueuedBeforeFlood(), limits.FloodTime()) > 0)
        return ReportDrop(event, {queue.IsHighPriority, TrackEventDroppedCause::CallsQueuedMaxFloodControl});
    const bool hasDamagedType = event->TrackCall() && event->TrackCall()->TrackType().find('\0') != std::string::npos;
    if (!hasDamagedType) queue.Add(event);
}

void BatchedTrackService::Stamp(TrackEvent& event, TrackQueue& queue) {
    // Before the position: the first event of a run makes the id, and that logs the start-up events.
    const OptionalLong appLoadId = _setup.AppLoadIdProvider->CurrentAppLoadId(*this);
    if (appLoadId && !HasMember(*event.Data(), Key::AppLoadId))
        event.Data()->Put(Key::AppLoadId, std::to_string(*appLoadId));
    queue.AssignPosition(event);
    if (event.TrackCall()) _setup.Hooks->RaiseTrackCallsGenerated(event.TrackCall()->TrackType());
}

// An event keeps the player it names, even if somebody else has signed in since.
void BatchedTrackService::WritePlayerIdIfSet(JsonFragment& data) const {
    if (_setup.TrackService->IsThisDraft4Strategy() || HasMember(data, Key::PlayerId)) return;
    const auto session = _setup.ServiceClient->Session();
    if (session && session->HasPlayerId()) data.Put(Key::PlayerId, session->PlayerId().ToString());
}

void BatchedTrackService::HandleTrackEventsLoaded(const TrackEventEventArgs& loaded) {
    const Event& event = loaded.TrackEvent;
    if (!event || !event->IsValid() || !IsLoadedForTheFirstTime(*event)) return;
    const TrackQueue& queue = QueueOf(*event);
    if (_disposed || (queue.Storage && queue.Storage->IsDisposed())) {
        const std::string kind = event->TrackCall() && OnCallDropped.HasHandlers() ? "call" : "event";
        return ReportDrop(event, {queue.IsHighPriority, TrackEventDroppedCause::ServiceDisposed,
                                  "Loaded a track " + kind + " from disk, but when dispatched, service was disposed."});
    }
    AddTrackEvent(event, /*newCall=*/false);
    if (event->TrackCall() && OnTrackCallLoaded.HasHandlers())
        OnTrackCallLoaded.Raise(TrackCallEventArgs(event->TrackCall()));
    else OnTrackEventLoaded.Raise(loaded);
}

// An event is written anew before its old file goes, so a run that ends between the two leaves it twice. The copies
// would push other events out of a full queue.
bool BatchedTrackService::IsLoadedForTheFirstTime(const TrackEventBase& event) {
    std::lock_guard lock(_loadedMutex);
    return !event.HasBatchPosition() || _loadedPositions.emplace(event.BatchUuid(), event.BatchIndex()).second;
}

void BatchedTrackService::ReportDrop(const Event& event, const TrackDroppedEventArgs& drop) const {
    if (event->TrackCall() && OnCallDropped.HasHandlers()) OnCallDropped.Raise({event->TrackCall(), drop});
    else OnTrackEventDropped.Raise({event, drop});
}

}    // namespace Vantor::Orvik::Services::Track
