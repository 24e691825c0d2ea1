/*
 * Copies settings into a builder and builds new settings from one, with the nested batched
 * settings going through their own builder in both directions.
 */
#include "tracking/model/TrackSettings.h"

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Orvik::Services::Track {

TrackSettings::Builder::Builder(const TrackSettings& settings) : TrackSettingValues(settings) {
    if (settings.BatchedTrackSettings) BatchedTrackSettings = settings.BatchedTrackSettings->ToBuilder();
}

std::shared_ptr<TrackSettings> TrackSettings::Builder::Build() const {
    // The optional is dereferenced below, so an absent one has to end here.
    if (!Core::ErrorHandling::Preconditions::NotNull(BatchedTrackSettings, "TrackSettings")) return nullptr;
    return std::make_shared<TrackSettings>(TrackSettings{*this, BatchedTrackSettings->Build()});
}

}    // namespace Vantor::Orvik::Services::Track
