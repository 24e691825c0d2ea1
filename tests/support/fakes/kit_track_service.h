#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core_runtime/json/Json.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "tracking/model/TrackEvent.h"
#include "tracking/model/TrackServiceBase.h"

namespace fakes {

namespace Track = Vantor::Orvik::Services::Track;

// The kit's tracking, which keeps its events. Calls are accepted and dropped; what asks the backend is cancelled.
class KitTrackService : public Track::TrackServiceBase {
    template <class T> using Task = engine::Task<T>;
    using Accepted = Vantor::Core::Util::Result<>;
    using Calls = Track::TrackCallList;
    using Queued = Vantor::Core::Util::Result<Track::TrackEventError>;

public:
    struct Event {
        std::string name;
        engine::ValueMap data;

        std::string operator[](std::string_view key) const {
            return Vantor::Core::Util::CollectionsUtil::GetString(data, key, "(absent)");
        }
    };

    std::vector<Event> events;
    std::optional<std::string> playerId = "7";

    Task<Queued> LogEvent(std::shared_ptr<Track::TrackEventBase> event) override {
        events.push_back(
            {event->EventName(), *Vantor::Core::JsonUtil::Json::Deserialize("{" + event->SerializeData() + "}").Map()});
        return Task<Queued>::From(Queued());
    }
    Task<Accepted> LogCall(const Track::TrackCallArgs&) override { return SuccessTask(); }
    Task<Track::LogEventsOutcome> LogEvents(const Track::TrackEventList&) override {
        return Task<Track::LogEventsOutcome>::Cancelled();
    }
    Task<Track::LogBatchOutcome> LogBatch(const Calls&) override { return Task<Track::LogBatchOutcome>::Cancelled(); }
    Task<Track::TrackMultiResult> LogMulti(const Calls&) override { return Task<Track::TrackMultiResult>::Cancelled(); }
    Task<Track::TrackMultiResult> LogMultiCount(const Calls& calls) override { return LogMulti(calls); }
    void SendImmediately() override {}
    Task<Track::SendKeyResult> BuildSendKey(const Track::BuildSendKeyArgs&) override {
        return Task<Track::SendKeyResult>::Cancelled();
    }
    Task<Track::SendKeyResult> RebuildSendKey(const Track::RebuildSendKeyArgs&) override {
        return Task<Track::SendKeyResult>::Cancelled();
    }
    Task<Track::AnalyticsFlowResult> GetAnalyticsFlow(const std::string&) override {
        return Task<Track::AnalyticsFlowResult>::Cancelled();
    }
    Task<Track::AnalyticsFlowResult> GetSandboxAndAnalyticsFlow(const std::string& appId) override {
        return GetAnalyticsFlow(appId);
    }
    std::shared_ptr<Track::TrackCallFactoryBase> GetTrackCallFactory() override { return nullptr; }
    Track::OptionalLong AppLoadId() override { return {}; }
    Track::OptionalLong CurrentAppLoadId() override { return {}; }
    Track::OptionalLong InitializeAppLoadId(std::string_view, bool) override { return {}; }
    Track::OptionalLong RefreshAppLoadId(std::string_view, bool) override { return {}; }
    Track::OptionalText CurrentKesh() const override { return playerId; }
    Track::OptionalText CurrentPlayerId() const override { return playerId; }
};

}    // namespace fakes
