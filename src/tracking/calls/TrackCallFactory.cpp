#include "tracking/calls/TrackCallFactory.h"

namespace Vantor::Orvik::Services::Track {

std::shared_ptr<TrackCallBase> JsonTrackCallFactory::Create(const TrackCallArgs& args) const {
    auto json = std::make_shared<JsonFragment>();
    if (!args.Write(*json)) return nullptr;
    return std::make_shared<JsonTrackCall>(std::move(json), args.Api().TrackType);
}

std::shared_ptr<TrackCallBase> JsonTrackCallFactory::FromString(std::string_view source, std::string_view type,
                                                                TrackCallTag tag) const {
    return std::make_shared<JsonTrackCall>(std::make_shared<JsonFragment>(source), type, tag);
}

std::shared_ptr<TrackCallBase> JsonTrackCallFactory::FromString(std::string_view source, std::string_view type,
                                                                std::string_view batchUuid, std::int32_t batchIndex,
                                                                TrackCallTag tag) const {
    return std::make_shared<JsonTrackCall>(std::make_shared<JsonFragment>(source), type, batchUuid, batchIndex, tag);
}

}    // namespace Vantor::Orvik::Services::Track
