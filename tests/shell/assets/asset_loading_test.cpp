/*
 * Tests the service that downloads missing assets, with a fake content source in place of the
 * remote one. The fake knows a size for each label and how often its download should fail, and a
 * finished download sets the size to zero. The fixture turns the service's notifications into
 * short lines of text, and Run starts a download and steps the engine's clock. Tests compare those
 * lines, so order counts as much as content.
 */
#include <gmock/gmock.h>

#include "engine/assets/remote_content.h"
#include "engine/async/pool.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/frame.h"
#include "shell/assets/AssetLoadingService.h"

using namespace Tessaro;
using engine::Task;
using testing::ElementsAre, testing::IsEmpty;

namespace {

using Names = std::vector<std::string>;

// Labels with their sizes, and how often each download fails.
class Content : public engine::RemoteContent {
public:
    Task<> Initialize() override { return initialized; }
    Task<Names> FindUpdates() override { return Task<Names>::From(Names{"main", "extra"}); }
    // Hands back the catalogues it was given, so the service ends up counting both names from
    // FindUpdates.
    Task<Names> Update(Names catalogues) override { return Task<Names>::From(catalogues); }
    Task<std::int64_t> SizeToDownload(std::string label) override {
        asked.push_back(label);
        const auto found = sizes.find(label);
        // A size of zero means that the label is here already. An unknown label fails its task
        // instead, so the two can't be confused.
        if (found != sizes.end()) return Task<std::int64_t>::From(found->second);
        return Task<std::int64_t>::Failed(std::make_exception_ptr(std::runtime_error("unknown")));
    }
    std::shared_ptr<const engine::Download> StartDownload(std::string label) override {
        const auto download = std::make_shared<engine::Download>();
        // The fraction stays at a half for the whole download, which gives progress reports a
        // known value.
        download->fraction = 0.5f;
        download->end = Deliver(label);
        return download;
    }

    Task<> initialized = Task<>::Done();
    std::map<std::string, std::int64_t> sizes;
    std::map<std::string, int> failures;
    std::vector<std::string> asked;

private:
    // The label is taken by value because the coroutine still needs it after the wait, when the
    // caller's string may be gone.
    Task<> Deliver(std::string label) {
        co_await engine::Delay(engine::TimeSpan::FromSeconds(1));
        // A count of 3 fails three times and lets the fourth attempt through. A label without an
        // entry starts at 0 and succeeds at once.
        if (failures[label]-- > 0) throw std::runtime_error("no connection");
        sizes[label] = 0;
    }
};

class AssetLoading : public testing::Test {
protected:
    AssetLoading() {
        engine::clock.TakeInHand();
        engine::remoteContent = content;
        subscriptions.Add(service.UpdateCheckCompleted, [this](const UpdateCheckArgs& check) {
            events.push_back("to download:");
            for (const std::string& label : check.Labels) events.back() += " " + label;
        });
        subscriptions.Add(service.DownloadComplete,
                          [this](const auto& complete) { events.push_back("has " + complete.Label); });
        subscriptions.Add(service.DownloadFailed, [this](const auto& failed) {
            events.push_back("lacks " + failed.Label + ": " + engine::Describe(failed.OperationException).message);
        });
        subscriptions.Add(service.DownloadQueueComplete, [this] { events.push_back("end"); });
    }
    ~AssetLoading() override {
        // The content source is global; a fresh one takes the fake's place for later tests.
        engine::remoteContent = std::make_shared<engine::RemoteContent>();
        engine::clock.Release();
    }

    // The lines of an earlier run are dropped first. The default of ten seconds passes in about a
    // hundred frames, while one delivery takes a second.
    std::vector<std::string> Run(double seconds = 10) {
        events.clear();
        service.StartDownload();
        for (double time = 0; time < seconds; time += 0.1) engine::StepFrame(0.1);
        return events;
    }

    const std::shared_ptr<Content> content = std::make_shared<Content>();
    AssetLoadingService service;
    std::vector<std::string> events;
    // Declared last and so destroyed first, before the events and the service that its handlers
    // use.
    engine::Subscriptions subscriptions;
};

TEST_F(AssetLoading, FetchesWhatIsMissingInTheOrderAsked) {
    content->sizes = {{"a", 10}, {"b", 0}, {"c", 10}, {"d", 10}};
    service.Add({"a", "b", "", "unknown", "a", "c", "d"});
    engine::ReportIfFails(service.PrioritizeAsync("d"));
    engine::ReportIfFails(service.PrioritizeAsync("b"));    // is here already
    // Prioritizing may ask for sizes too, and the check below should see just the questions of the
    // run.
    content->asked.clear();
    std::vector<float> progress;
    subscriptions.Add(service.DownloadProgress, [&](const DownloadProgressArgs& args) {
        if (args.Label == "c") progress.push_back(args.PercentComplete);
    });
    // The empty label and the second "a" are dropped, "b" has nothing to fetch and "unknown" has
    // no size. "d" moves up behind "a", which keeps its place at the front.
    EXPECT_THAT(Run(), ElementsAre("to download: a d c", "has a", "has d", "has c", "end"));
    EXPECT_THAT(content->asked, ElementsAre("a", "d", "b", "unknown", "c"));
    // A download of one second spans about ten frames, so at least five reports for "c" are
    // expected.
    EXPECT_THAT(progress, testing::AllOf(testing::SizeIs(testing::Ge(5)), testing::Each(0.5f)));
    // The first run set the sizes to zero, so nothing is left to fetch, but the end is still
    // announced.
    EXPECT_THAT(Run(), ElementsAre("to download:", "end"));
    EXPECT_EQ(service.CheckLabelState("a").Result(), LabelState::Downloaded);
    EXPECT_EQ(service.CheckLabelState("unknown").Result(), LabelState::NotAvailable);
    EXPECT_EQ(service.UpdateCatalogs().Result(), 2);
}

TEST_F(AssetLoading, TriesThreeTimesMore) {
    content->sizes = {{"weak", 10}, {"lost", 10}, {"good", 10}};
    content->failures = {{"weak", 3}, {"lost", 4}};
    service.Add({"weak", "lost", "good"});
    // "weak" succeeds on its fourth attempt, while "lost" fails four times and is given up. "good"
    // arrives before either, so a failing label doesn't hold up the rest. That makes nine
    // deliveries of a second, which fit into the run even one after another.
    EXPECT_THAT(Run(),
                ElementsAre("to download: weak lost good", "has good", "has weak", "lacks lost: no connection", "end"));
}

TEST_F(AssetLoading, RunsOnceAtATimeAndAgainAfterAFailure) {
    content->sizes = {{"a", 10}};
    service.Add({"a"});
    // Holds the initialization open, so the first run is still waiting when the second is started.
    const engine::TaskSource<> catalogue;
    content->initialized = catalogue.Task();
    EXPECT_THAT(Run(), IsEmpty());
    EXPECT_THAT(Run(), IsEmpty());
    catalogue.SetError(std::make_exception_ptr(std::runtime_error("broken")));
    // Two starts yield a single "end", so the second one did not begin a run of its own.
    EXPECT_THAT(events, ElementsAre("end"));
    content->initialized = Task<>::Done();
    EXPECT_THAT(Run(), ElementsAre("to download: a", "has a", "end"));
}

}    // namespace
