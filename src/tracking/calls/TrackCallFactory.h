#pragma once
#include "tracking/calls/TrackCallArgs.h"

namespace Vantor::Orvik::Services::Track {

// Makes calls that are sent later, or in lists.
class TrackCallFactoryBase {
public:
    virtual ~TrackCallFactoryBase() = default;

    // Null when the arguments fail their checks.
    virtual std::shared_ptr<TrackCallBase> Create(const TrackCallArgs& args) const = 0;
#define CREATE(Name, Write) \
    std::shared_ptr<TrackCallBase> Create##Name##Track(const Name##Args& args) const { return Create(args); }
    TRACK_CALLS(CREATE)
#undef CREATE

    // Restores a call from the JSON text of its members.
    virtual std::shared_ptr<TrackCallBase> FromString(std::string_view source, std::string_view type,
                                                      TrackCallTag tag) const = 0;
    virtual std::shared_ptr<TrackCallBase> FromString(std::string_view source, std::string_view type,
                                                      std::string_view batchUuid, std::int32_t batchIndex,
                                                      TrackCallTag tag) const = 0;
};

// A factory without state, so any thread may use it.
class JsonTrackCallFactory : public TrackCallFactoryBase {
public:
    std::shared_ptr<TrackCallBase> Create(const TrackCallArgs& args) const override;
    std::shared_ptr<TrackCallBase> FromString(std::string_view source, std::string_view type,
                                              TrackCallTag tag) const override;
    std::shared_ptr<TrackCallBase> FromString(std::string_view source, std::string_view type,
                                              std::string_view batchUuid, std::int32_t batchIndex,
                                              TrackCallTag tag) const override;
};

}    // namespace Vantor::Orvik::Services::Track
