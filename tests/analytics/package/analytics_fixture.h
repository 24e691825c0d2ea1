#pragma once
#include "analytics/OrvikDependencyMetricsAnalytics.h"
#include "analytics/hooks/AnalyticsHooks.h"
#include "analytics/service/AnalyticsServiceBase.h"
#include "core_runtime/net/NetStatus.h"
#include "core_runtime/storage/InMemoryPreferences.h"
#include "engine/base/clock.h"
#include "tests/sdk_services/kit_fixture.h"
#include "tracking/model/TrackServiceBase.h"

namespace tests {

using namespace Vantor::Metrics::Analytics;
using Lines = std::vector<std::string>;

// The analytics package in its container, over the real tracking and the stand-in backend.
struct AnalyticsTest : KitTest {
    struct Phone : Vantor::Core::Platform::DeviceInfoBase {    // without a data path: no event outlives a run
        Vantor::Core::Util::ClientId ClientId() const override { return Vantor::Core::Util::ClientId::AndroidPhone; }
        std::string LocaleCode() const override { return "tr_TR"; }
        Vantor::Core::Platform::TriState IsAdTrackingEnabled() const override {
            return Vantor::Core::Platform::TriState::False;
        }
    };

    ~AnalyticsTest() override { Vantor::Core::Platform::DeviceInfo::Reset(); }

    // As a new process with the same preferences, after the old one was killed.
    void Launch(const std::function<void(AnalyticsSettings&, Vantor::Core::Orvik::Initializer&)>& change = {}) {
        Build([&](Vantor::Core::Orvik::Builder& builder) {
            builder.Register<OrvikDependencyMetricsAnalytics>();
            builder.Set<Vantor::Core::Platform::DeviceInfoBase>(
                std::shared_ptr<Vantor::Core::Platform::DeviceInfoBase>(new Phone));
            builder.Set(preferences);
            if (change)
                builder.AddDecorator<AnalyticsSettings>([&](auto& initializer, auto settings) {
                    change(*settings, initializer);
                    return settings;
                });
        });
        kit->Get<Vantor::Core::Net::NetStatusBase>()->SetIsOnline(true);
        analytics = kit->Get<AnalyticsServiceBase>();
        ASSERT_TRUE(analytics->OnAppStarted());
        SignIn();
    }

    static void Pass(double seconds) {
        engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromSeconds(seconds));
    }

    // Sends both queues, each with a mark at its end, and keeps what arrived before the marks in `arrived`.
    void Deliver() {
        const auto tracking = kit->Get<Track::TrackServiceBase>();
        const std::string mark = std::to_string(++_marks);
        engine::ReportIfFails(tracking->LogCount({.Counter = "mark", .Attribute = mark}));
        engine::ReportIfFails(tracking->LogLanguage({.Language = "mark", .Taxonomy = {.Genus = mark}}));
        Until([&] {
            tracking->SendImmediately();
            arrived = backend.Tracked();
            return std::ranges::count_if(arrived, IsMark) == 2 * _marks;
        });
        arrived.erase(arrived.begin(), arrived.begin() + std::exchange(_seen, arrived.size()));
        std::erase_if(arrived, IsMark);
    }
    // These members of the records of one kind, or of the counts of one counter, that the last Deliver brought.
    Lines Arrived(const std::string& kind, const Lines& members) const {
        Lines lines;
        for (const standin::TrackedRecord& record : arrived) {
            const bool isCount = record.event == "count";
            if (isCount ? "count " + record.Member("counter") != kind : record.event != kind) continue;
            std::string& line = lines.emplace_back();
            for (const std::string& member : members)
                line += (line.empty() ? "" : " ") + member + "=" + record.Member(member);
        }
        return lines;
    }

    const std::shared_ptr<Vantor::Core::Util::PreferencesBase> preferences =
        std::make_shared<Vantor::Core::Util::InMemoryPreferences>();
    std::shared_ptr<AnalyticsServiceBase> analytics;
    std::vector<standin::TrackedRecord> arrived;

private:
    static bool IsMark(const standin::TrackedRecord& record) {
        return record.Member("counter") == "mark" || record.Member("language") == "mark";
    }
    int _marks = 0;
    std::size_t _seen = 0;
};

}    // namespace tests
