#pragma once
#include "sdk_services/jobstorage/IBatchedJobStorage.h"
#include "tracking/calls/TrackCallFactory.h"
#include "tracking/model/TrackEvent.h"

namespace Vantor::Orvik::Services::Track {

using TrackJob = std::shared_ptr<TrackEventBase>;

// A queued event as one line, and back. There are three forms:
//   {"trackCall":"...","bUuid":"...","bIndex":3},count|v1    an event that wraps a call
//   {"eventName":"...","trackEvent":"...", ...},|v2          a builder's event
//   "counter":"...", ...,count                               a call, as earlier versions wrote it; read only
class TrackJobSerializer : public Common::IJobSerializer<TrackJob> {
public:
    explicit TrackJobSerializer(std::shared_ptr<const TrackCallFactoryBase> trackCallFactory);

    std::string Serialize(const TrackJob& job) const override;

    // None for a damaged line: one record of broken JSON would make a whole request unreadable.
    TrackJob Deserialize(const std::string& data, const std::string& additional) const override;

private:
    TrackJob RestoreCall(const engine::ValueMap& stored, const std::string& type) const;
    static TrackJob RestoreEvent(const engine::ValueMap& stored);

    const std::shared_ptr<const TrackCallFactoryBase> _trackCallFactory;
};

}    // namespace Vantor::Orvik::Services::Track
