#pragma once
#include "tracking/calls/TrackServiceConstants.h"
#include "tracking/model/BatchedTrackSettings.h"
#include "tracking/model/Taxonomy.h"

namespace Vantor::Orvik::Services::Track {

class StandardPropsStrategyBase;

// What the settings of the package and their builder have in common.
struct TrackSettingValues {
    std::string StoragePath;    // empty: the queues live in memory only
    std::shared_ptr<StandardPropsStrategyBase> StandardPropsStrategy;
    OptionalText AppVersion;
    bool InitializeForServer = false;
    std::int32_t TrackHeartbeatIntervalSecs = TrackServiceConstants::TrackHeartbeatDefaultIntervalSecs;
};

struct TrackSettings : TrackSettingValues {
    std::shared_ptr<Track::BatchedTrackSettings> BatchedTrackSettings;

    struct Builder : TrackSettingValues {
        std::optional<Track::BatchedTrackSettings::Builder> BatchedTrackSettings;

        Builder() = default;
        explicit Builder(const TrackSettings& settings);
        std::shared_ptr<TrackSettings> Build() const;    // none, and reported, without the batched settings
    };
};

}    // namespace Vantor::Orvik::Services::Track
