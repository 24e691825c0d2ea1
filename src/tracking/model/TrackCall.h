#pragma once
#include <atomic>
#include <memory>
#include <vector>

#include "core_runtime/json/JsonFragment.h"

namespace Vantor::Orvik::Services::Track {

using Core::JsonUtil::JsonFragment;

enum class TrackCallTag : std::int32_t {    // flags
    None = 0,
    HeartbeatStat = 1,                          // gets the time of sending as its phylum
    ProcessedThroughBatchedTrackService = 2,    // the hooks have counted it already
};

// One request of the tracking API, kept as data.
class TrackCallBase {
public:
    virtual ~TrackCallBase() = default;
    virtual bool IsValid() const = 0;
    virtual std::string SerializeData() const = 0;

    const std::string& TrackType() const { return _trackType; }
    TrackCallTag Tag() const { return static_cast<TrackCallTag>(_tag.load()); }
    bool HasTag(TrackCallTag tag) const { return _tag & static_cast<std::int32_t>(tag); }
    void AddTag(TrackCallTag tag) { _tag |= static_cast<std::int32_t>(tag); }

    // These identify the call to the backend, even when it is sent again. The uuid is empty until assigned.
    std::string BatchUuid;
    std::int32_t BatchIndex = 0;

protected:
    std::string _trackType;

private:
    std::atomic<std::int32_t> _tag = 0;    // set at sending, while a storage's thread may be reading it
};

using TrackCallList = std::vector<std::shared_ptr<TrackCallBase>>;

// A call as the members of its JSON body, without the braces. Arguments that fail their checks leave it invalid.
class JsonTrackCall : public TrackCallBase {
public:
    JsonTrackCall(std::shared_ptr<JsonFragment> json, std::string_view type, TrackCallTag tag = TrackCallTag::None);
    JsonTrackCall(std::shared_ptr<JsonFragment> json, std::string_view type, std::string_view batchUuid,
                  std::int32_t batchIndex, TrackCallTag tag = TrackCallTag::None);

    static bool IsSerializedDataValid(std::string_view text) { return text.empty() || text.starts_with('"'); }

    const std::shared_ptr<JsonFragment>& Json() const { return _json; }
    bool IsValid() const override { return _json != nullptr; }
    std::string SerializeData() const override { return _json ? _json->ToString() : ""; }
    std::string ToString() const { return SerializeData(); }

    std::size_t GetHashCode() const { return _json ? _json->GetHashCode() : 0; }
    friend bool operator==(const JsonTrackCall& a, const JsonTrackCall& b) {
        return a._trackType == b._trackType && a.SerializeData() == b.SerializeData();
    }

private:
    std::shared_ptr<JsonFragment> _json;
};

}    // namespace Vantor::Orvik::Services::Track
