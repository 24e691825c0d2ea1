#pragma once
#include "sdk_services/jobstorage/IBatchedJobStorage.h"
#include "tracking/model/BatchedTrackEventArgs.h"

namespace Vantor::Orvik::Services::Track {

// A job storage of track events.
class IBatchedTrackStorage : public virtual Common::IBatchedJobStorage<std::shared_ptr<TrackEventBase>> {
public:
    engine::SharedEvent<const TrackEventEventArgs&> OnTrackEventsLoaded;    // once for each event

private:
    engine::Subscription _onJobLoaded = OnJobLoaded.Subscribe(
        [this](const auto& loaded) { OnTrackEventsLoaded.Raise(TrackEventEventArgs(loaded.Job)); });
};

}    // namespace Vantor::Orvik::Services::Track
