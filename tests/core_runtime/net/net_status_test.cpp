/*
 * Checks how the network status follows from requests and periodic checks, and how queued requests
 * depend on that status. The clock is held by hand, so time-outs and check periods pass only when
 * a test steps a frame. Most requests are manual ones that a test ends with an answer or an error
 * of its choice, while one test talks to a real local server. Status events are noted by name in a
 * shared list, which lets the tests compare their order too. The queue tests extend the same
 * fixture and switch the status directly.
 */
#include <gmock/gmock.h>

#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "core_runtime/net/NetStatus.h"
#include "core_runtime/net/OrvikDependencyCoreNet.h"
#include "core_runtime/net/PlatformWebRequest.h"
#include "core_runtime/net/QueuedWebClient.h"
#include "core_runtime/net/WebClientNoOp.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

namespace Vantor::Core::Net {
namespace {

using engine::StepFrame;
using engine::Task;
using engine::TimeSpan;
using testing::ElementsAre;
using testing::IsEmpty;

class NetStatusTest : public testing::Test {
protected:
    NetStatusTest() { engine::clock.TakeInHand(); }
    ~NetStatusTest() override {
        engine::scenes.Clear();
        engine::clock.Release();
    }

    // Notes the name of each event as it is raised. The status is a local of the test body, so it
    // is gone before the fixture's subscriptions and list are destroyed.
    void Watch(NetStatusBase& status) {
        const auto note = [this](std::string name) { return [this, name] { events.push_back(name); }; };
        _subscriptions.Add(status.ConnectionUpdated, note("updated"));
        _subscriptions.Add(status.FirstCheckPerformed, note("first"));
        _subscriptions.Add(status.WentOnline, note("online"));
        _subscriptions.Add(status.WentOffline, note("offline"));
        _subscriptions.Add(status.StatusChanged, note("changed"));
    }
    // A request of the client that is sent, to be ended by hand.
    std::shared_ptr<WebRequestManual> Send(double timeout = 15, const std::string& url = "https://x/") {
        // The cast is unchecked: it relies on the no-op client making manual requests.
        const auto request = std::static_pointer_cast<WebRequestManual>(client->CreateRequest(url, WebMethod::Get));
        request->SetTimeoutTimeSpan(TimeSpan::FromSeconds(timeout));
        request->Send().WhenDone([] {});
        return request;
    }

    const std::shared_ptr<Util::MainThreadDispatcher> dispatcher = std::make_shared<Util::MainThreadDispatcher>();
    const std::shared_ptr<NetSettings> settings = NetSettings::Builder().Build();
    const std::shared_ptr<WebClientNoOp> client = std::make_shared<WebClientNoOp>();
    const std::shared_ptr<IWebResponse> answer =
        std::make_shared<BasicWebResponse>(200, "", engine::Bytes(), TextMap());
    std::vector<std::string> events;

private:
    engine::Subscriptions _subscriptions;
};

TEST_F(NetStatusTest, RequestsShowWhetherTheNetworkWorks) {
    NetStatus status(client, dispatcher, settings);
    Watch(status);
    std::vector<std::string> told;
    status.AfterFirstCheckPerformed([&](bool online) { told.push_back(online ? "first online" : "first offline"); });
    status.WaitUntilOnline().WhenDone([&] { told.push_back("online"); });
    // A file says nothing about the network, so even its success raises no event and leaves the
    // first check open.
    Send(15, "file:///x")->SetSuccess(answer);
    EXPECT_THAT(events, IsEmpty());
    Send()->SetSuccess(answer);
    // One answer from the network completes the first check and brings the status online. The
    // callback for the first check runs before the task that waits for the network is completed.
    EXPECT_THAT(events, ElementsAre("updated", "first", "online", "changed"));
    EXPECT_THAT(told, ElementsAre("first online", "online"));
    // The order of the cases matters, as each starts from the status the last one left. A status
    // error means online because a server answered. An unknown error is judged by its message. The
    // cancelled request comes right after an offline case and still expects online.
    const struct {
        WebError kind;
        std::string message;
        bool isOnline;
    } cases[] = {{WebError::Timeout, "", false},
                 {WebError::Status, "500", true},
                 {WebError::UnknownError, "what?", true},
                 {WebError::UnknownError, "Cannot connect to destination host x", false},
                 {WebError::Canceled, "", true},
                 {WebError::SslError, "", false}};
    for (const auto& [kind, message, isOnline] : cases) {
        Send()->SetError(kind, message);
        EXPECT_EQ(status.IsOnline(), isOnline) << engine::EnumName(kind);
    }
    events.clear();
    // The last case left the status offline, so setting it offline again counts as an update but
    // not as a change.
    status.SetIsOnline(false);
    EXPECT_THAT(events, ElementsAre("updated"));
}

TEST_F(NetStatusTest, ASlowAnswerMeansThatTheNetworkLags) {
    NetStatus status(client, dispatcher, settings);
    // Only the first is timed. With its time-out of 15 seconds, 7.4 seconds are not yet a lag and
    // 7.5, which is half, are. The second would have reached half of its single second long
    // before.
    const auto first = Send(), second = Send(1);    // the second isn't timed
    StepFrame(7.4);
    EXPECT_FALSE(status.IsLagging());
    StepFrame(0.1);
    EXPECT_TRUE(status.IsLagging());
    // A late answer doesn't clear the lag, since it was slow itself. Only the next timed request,
    // answered at once, does so.
    first->SetSuccess(answer);
    EXPECT_TRUE(status.IsLagging());
    const auto third = Send();
    third->SetSuccess(answer);
    EXPECT_FALSE(status.IsLagging());
    second->SetSuccess(answer);
    EXPECT_FALSE(status.IsLagging());
}

TEST_F(NetStatusTest, ChecksFollowEachOther) {
    const tests::Certificate certificate("localhost");
    // The peer speaks TLS with its own certificate, so that certificate has to be trusted before
    // the first check.
    engine::TrustCertificates(certificate.File());
    std::string code = "200 OK";
    tests::Peer peer(
        [&](tests::PeerConnection& connection) {
            while (!connection.ReadRequest().empty()) connection.Answer(code);
        },
        &certificate);
    settings->ActiveCheckUrl = "localhost:" + std::to_string(peer.Port());
    const auto web = std::make_shared<PlatformWebClient>(settings);
    NetStatus status(web, dispatcher, settings);
    Watch(status);
    int requests = 0;
    const auto onStarted = web->OnRequestStarted.Subscribe([&](auto&) { ++requests; });
    // The peer answers in real time while the engine's clock stands still. Frames of no length let
    // the answer arrive without bringing the next check closer.
    const auto waitFor = [&](std::size_t count) {
        return tests::WaitUntil([&] { return events.size() == count; }, [] { StepFrame(0); });
    };
    status.StartPeriodicCheck();
    // A second start must not begin a second round of checks; the count of one request below shows
    // that it doesn't.
    status.StartPeriodicCheck();
    ASSERT_TRUE(waitFor(5));
    EXPECT_THAT(events,
                ElementsAre("updated", "first", "online", "changed", "updated"));    // the request, then the check
    // The period is 10 seconds: 9.9 send nothing, and the 0.1 further down completes it.
    StepFrame(9.9);
    EXPECT_EQ(requests, 1);
    events.clear();
    // The request itself succeeds with 204 too, hence the first update without a change. The check
    // accepts only the expected answer and then takes the status offline, which gives the other
    // three events.
    code = "204 No Content";
    StepFrame(0.1);
    ASSERT_TRUE(waitFor(4));
    EXPECT_EQ(requests, 2);
    EXPECT_THAT(events, ElementsAre("updated", "updated", "offline", "changed"));
    status.StopPeriodicCheck();
    // Two full periods pass, so a check that was still running would show up in the count.
    StepFrame(20);
    EXPECT_EQ(requests, 2);
    status.Dispose();
    EXPECT_FALSE(status.IsOnline());
    // After disposal a wait for the network is over at once with false, so no caller is left
    // waiting.
    EXPECT_FALSE(status.WaitUntilOnline().Result());
    engine::TrustCertificates("");
}

TEST_F(NetStatusTest, TheDeviceKnowsItsNetworks) {
    using enum engine::Reachability;
    // The status asks for this variable by reference at each check, so the loop can change the
    // network between two checks.
    auto now = Carrier;
    ReachabilityNetStatus status([&] { return now; }, settings, dispatcher);
    const auto onLost = status.LostReachability.Subscribe([&] { events.push_back("lost"); });
    const auto onCarrier = status.GainedCarrierDataNet.Subscribe([&] { events.push_back("carrier"); });
    const auto onLocal = status.GainedLocalAreaNet.Subscribe([&] { events.push_back("local"); });
    // The device can be asked directly, before the first periodic check has run.
    EXPECT_TRUE(status.GetLatestOnlineStatus());
    status.StartPeriodicCheck();
    // Starting the checks already reports the carrier. The repeated local network raises nothing,
    // so four steps add only three events.
    for (const auto next : {LocalNetwork, LocalNetwork, Carrier, None}) {
        now = next;
        StepFrame(10);
        // A frame of no length lets the outcome of the check reach the listeners before the
        // network changes again.
        StepFrame(0);
    }
    EXPECT_THAT(events, ElementsAre("carrier", "local", "carrier", "lost"));
    EXPECT_FALSE(status.GetLatestOnlineStatus());
}

TEST_F(NetStatusTest, ChecksGoOnAfterOneThatFails) {
    int checks = 0;
    // The first check throws and the later ones find a network. Being online after ten seconds
    // therefore proves that the failure didn't end the series.
    const auto ask = [&] { return ++checks == 1 ? throw std::runtime_error("busy") : engine::Reachability::Carrier; };
    ReachabilityNetStatus status(ask, settings, dispatcher);
    status.StartPeriodicCheck();
    StepFrame(10);
    StepFrame(0);
    EXPECT_TRUE(status.IsOnline());
}

// Puts a queue in front of the manual client. Requests that the queue lets through are recorded in
// the order they start, so a test can see what went out and end it by hand.
class QueuedRequests : public NetStatusTest {
protected:
    std::shared_ptr<QueuedWebClient> MakeQueue() {
        return std::make_shared<QueuedWebClient>(client, status, settings, dispatcher);
    }
    QueuedRequests() {
        _onStarted = client->OnRequestStarted.Subscribe([this](const WebRequestEventArgs& args) {
            sent.push_back(std::static_pointer_cast<WebRequestManual>(args.Request));
        });
    }
    ~QueuedRequests() override {
        // Ending a request can make the queue start another, which is appended to the list. The
        // loop therefore walks a list taken out of the member, and its iterators stay valid.
        for (const auto& request : std::exchange(sent, {})) request->Dispose();
    }
    // Sums up a task in one word or in its error message, so that pending, successful and failed
    // requests are compared alike.
    static std::string Outcome(const Task<WebResult>& task) {
        if (!task.IsDone()) return "waits";
        return task.Result().IsSuccessful() ? "fine" : task.Result().ErrorInfo()->Message;
    }

    // It has no web client to watch, so the ends of the requests don't change it and only the
    // tests switch it.
    const std::shared_ptr<NetStatus> status = std::make_shared<NetStatus>(/*webClient=*/nullptr, dispatcher, settings);
    std::vector<std::shared_ptr<WebRequestManual>> sent;

private:
    engine::Subscription _onStarted;
};

TEST_F(QueuedRequests, GoOutAFewAtATime) {
    const auto queue = MakeQueue();
    status->SetIsOnline(true);
    std::vector<Task<WebResult>> tasks;
    int ended = 0, delayed = 0;
    const auto onSuccess = queue->OnSuccess.Subscribe([&](auto&) { ++ended; });
    for (int i = 0; i < 12; ++i) tasks.push_back(queue->CreateRequest(std::to_string(i), WebMethod::Get)->Send());
    // Ten of the twelve go out at once; requests 10 and 11 wait for a place.
    EXPECT_EQ(sent.size(), 10u);
    // Lines up behind the two waiting requests. It adds 1 when it gets its turn and 100 if it is
    // given up, so the sum tells both apart.
    EXPECT_TRUE(queue->QueueDelayedRequest([&](bool givenUp) { delayed += givenUp ? 100 : 1; }));
    sent[3]->SetSuccess(answer);
    EXPECT_EQ(sent.size(), 11u);
    EXPECT_EQ(sent.back()->Url(), "10");
    EXPECT_EQ(Outcome(tasks[3]), "fine");
    // A failure frees a place as well. It lets request 11 out, so the delayed one has to wait for
    // the next end.
    sent[0]->SetError(WebError::Status, "404");
    EXPECT_EQ(Outcome(tasks[0]), "404");
    EXPECT_EQ(delayed, 0);
    sent[1]->SetSuccess(answer);
    EXPECT_EQ(delayed, 1);
    EXPECT_EQ(ended, 2);
    // The result names the request the caller got from the queue, not the inner one that was sent.
    EXPECT_NE(tasks[3].Result().Request, sent[3]);
}

TEST_F(QueuedRequests, GiveUpTheirPlaceHoweverTheyEnd) {
    // With a single place, one that isn't given back would block everything after it.
    settings->MaxConcurrentRequests = 1;
    const auto queue = MakeQueue();
    status->SetIsOnline(true);
    const auto first = queue->CreateRequest("first", WebMethod::Get);
    const auto disposed = first->Send(), next = queue->CreateRequest("next", {{"a b", "&"}, {"c", ""}})->Send();
    first->Dispose();
    EXPECT_EQ(Outcome(disposed), "Request canceled.");
    ASSERT_EQ(sent.size(), 2u);
    // The fields are "a b" with the value "&" and "c" with none: "a b=&" and "c=", joined by "&".
    EXPECT_EQ(sent[1]->Text(), "a b=&&c=");    // WebRequestManual encodes nothing

    // Ends in the two ways that yield no result at all: by an exception from Send or with a
    // cancelled task.
    struct Broken : WebRequestManual {
        using WebRequestManual::WebRequestManual;
        Task<WebResult> Send() override {
            return Url() == "throws" ? throw std::runtime_error("broken") : Task<WebResult>::Cancelled();
        }
    };
    struct BrokenClient : WebClientBase {
        std::shared_ptr<WebRequestBase> MakeRequest(const std::string& url, WebMethod method) override {
            return std::make_shared<Broken>(url, method);
        }
    };
    const auto other =
        std::make_shared<QueuedWebClient>(std::make_shared<BrokenClient>(), status, settings, dispatcher);
    // The one place must be free again after both kinds of end, or the next request would wait in
    // the queue. The second round also checks this after the cancelled one.
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(other->CreateRequest("throws", WebMethod::Get)->Send().Error());
        EXPECT_EQ(other->CreateRequest("cancelled", WebMethod::Get)->Send().Status(), engine::TaskStatus::Cancelled);
    }
}

TEST_F(QueuedRequests, WaitAWhileForTheNetwork) {
    const auto queue = MakeQueue();
    const auto send = [&] { return queue->CreateRequest("x", WebMethod::Get)->Send(); };
    const auto early = send();
    // Just short of the five seconds that a request may wait for the network.
    StepFrame(4.9);
    EXPECT_EQ(Outcome(early), "waits");
    status->SetIsOnline(true);
    ASSERT_EQ(sent.size(), 1u);
    sent[0]->SetSuccess(answer);
    EXPECT_EQ(Outcome(early), "fine");

    status->SetIsOnline(false);
    const auto late = send();
    bool wasGivenUp = false;
    queue->QueueDelayedRequest([&](bool givenUp) { wasGivenUp = givenUp; });
    std::vector<Task<WebResult>> more;
    // The queue already holds the late request and the delayed one. With 254 more it reaches 256,
    // so the one at index 253 still waits and the one at index 254 is refused.
    for (int i = 0; i < 255; ++i) more.push_back(send());
    EXPECT_EQ(Outcome(more[253]) + ", " + Outcome(more[254]), "waits, QueuedRequest is overflown");
    // Now the five seconds are over, and all that waited is given up, the delayed request
    // included.
    StepFrame(5);
    StepFrame(0);
    EXPECT_EQ(Outcome(late), "Purging all web requests: No Internet connection after 00:00:05");
    EXPECT_TRUE(wasGivenUp);
    // With no time to wait, a request sent offline fails at once and isn't queued.
    settings->WebQueueWaitForInternetTimeoutTimeSpan = TimeSpan::Zero();
    EXPECT_EQ(Outcome(send()), "Purging all web requests: No Internet connection, failing immediately.");
    settings->WebQueueWaitForInternetTimeoutTimeSpan = TimeSpan::FromSeconds(5);
    const auto last = send();
    queue->Dispose();
    EXPECT_EQ(Outcome(last), "Purging all web requests: The QueuedWebClient is being disposed.");
}

// Asks the kit only for the base types, so the platform client must come from the registered
// packages. A status that has seen no request yet starts offline.
TEST_F(NetStatusTest, ThePackagesBuildAWorkingClient) {
    Orvik::Builder builder({"app", "1"});
    builder.RegisterAll({Orvik::PackageType::Of<OrvikDependencyCoreNetPlatform>(),
                         Orvik::PackageType::Of<Util::OrvikDependencyCoreUtilPlatform>()});
    const auto kit = builder.Build(false);
    EXPECT_TRUE(std::dynamic_pointer_cast<PlatformWebClient>(kit->Get<WebClientBase>()));
    EXPECT_FALSE(kit->Get<NetStatusBase>()->IsOnline());
    kit->Dispose();
}

}    // namespace
}    // namespace Vantor::Core::Net
