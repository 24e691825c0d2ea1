/*
 * Sends real requests through the platform client to local peers and checks the result, the events
 * and the number of attempts. The peers answer in real time on their own threads, while the
 * engine's clock moves only when a test steps it. Waiting therefore uses frames of no length, and
 * a time-out comes only when a test lets time pass. The fixture notes the client's events with the
 * kind of their result, which shows that retries stay hidden behind one start and one end. The
 * last test feeds made-up outcomes to the code that classifies errors and needs no network.
 */
#include <gmock/gmock.h>

#include "core_runtime/net/PlatformWebRequest.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

namespace Vantor::Core::Net {
namespace {

using engine::Task;
using engine::TimeSpan;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;
using tests::Peer;
using tests::PeerConnection;

class WebRequests : public testing::Test {
protected:
    WebRequests() {
        engine::clock.TakeInHand();
        const auto note = [this](std::string name) {
            return [this, name](const WebRequestEventArgs& args) {
                // A start has no result yet and is noted by name alone; an end adds its kind, as
                // in "error:Status".
                events.push_back(name + (args.Result ? ":" + engine::EnumName(Kind(*args.Result)) : ""));
            };
        };
        _subscriptions.Add(client->OnRequestStarted, note("started"));
        _subscriptions.Add(client->OnSuccess, note("success"));
        _subscriptions.Add(client->OnError, note("error"));
    }
    ~WebRequests() override {
        engine::scenes.Clear();
        engine::clock.Release();
    }

    // Success has no error value, so it is mapped to None first and both cases compare alike.
    static WebError Kind(const WebResult& result) {
        return result.IsSuccessful() ? WebError::None : result.ErrorValue().ErrorType;
    }
    static void Step() { engine::StepFrame(0); }
    static WebResult Await(const Task<WebResult>& task) {
        // The requests move on with the frames, so waiting has to step them. As the frames have no
        // length, a slow machine can't cause a time-out here.
        EXPECT_TRUE(tests::WaitUntil([&] { return task.IsDone(); }, Step));
        return task.Result();
    }
    WebResult Get(const std::string& url) { return Await(client->CreateRequest(url, WebMethod::Get)->Send()); }

    const std::shared_ptr<PlatformWebClient> client =
        std::make_shared<PlatformWebClient>(NetSettings::Builder().Build());
    std::vector<std::string> events;

private:
    engine::Subscriptions _subscriptions;
};

TEST_F(WebRequests, BringTheAnswerWhateverItsStatus) {
    // Declared before the peer whose handler writes to it, so it outlives the peer.
    std::string seen;
    Peer peer([&](PeerConnection& connection) {
        while (!(seen = connection.ReadRequest()).empty()) {
            // The path chooses the answer: in "PUT /404 HTTP/1.1" the three characters after the
            // first slash are "404".
            const std::string status = seen.substr(seen.find('/') + 1, 3);
            connection.Answer(status + " Text", "çay", "X-One: 1\r\n");
        }
    });
    // A status error still carries the full response. Only 503 is marked as worth another try, not
    // 404.
    const struct {
        std::string status;
        WebError kind;
        bool isRetryable;
    } cases[] = {{"200", WebError::None, false}, {"404", WebError::Status, false}, {"503", WebError::Status, true}};
    for (const auto& [status, kind, isRetryable] : cases) {
        const auto request =
            client->CreateRequest(WebMethod::Put, peer.Address("/" + status), engine::ToBytes("payload"));
        request->Headers()["X-Asked"] = "yes";
        const WebResult result = Await(request->Send());
        EXPECT_EQ(Kind(result), kind);
        EXPECT_EQ(result.IsRetryable, isRetryable);
        ASSERT_TRUE(result.Response);
        EXPECT_EQ(std::to_string(result.Response->Status()), status);
        EXPECT_EQ(result.Response->Text(), "çay");
        // Sent as "X-One" and asked for in lower case: header names are compared without regard to
        // case.
        EXPECT_EQ(result.Response->GetHeader("x-one"), "1");
        EXPECT_EQ(result.Request, request);
    }
    EXPECT_THAT(events, ElementsAre("started", "success:None", "started", "error:Status", "started", "error:Status"));
}

TEST_F(WebRequests, SendFormsAndWhatTheHookMadeOfThem) {
    std::string seen;
    Peer peer([&](PeerConnection& connection) { seen = connection.ReadRequest(), connection.Answer("200 OK"); });
    client->SetRewriteHook([](WebRequestBase& request) { request.Headers()["X-Hook"] = "on"; });
    Await(client->CreateRequest(peer.Address(), {{"name", "Ayşe & Gül"}, {"pin", "1"}})->Send()).DiscardErrors();
    // A space becomes "+", and the "&" inside the value becomes "%26" so that it doesn't start a
    // new field. Letters outside ASCII are encoded byte by byte in UTF-8, so "ş" gives "%C5%9F".
    EXPECT_THAT(seen, testing::AllOf(StartsWith("POST / "), HasSubstr("X-Hook: on"),
                                     HasSubstr("Content-Type: application/x-www-form-urlencoded"),
                                     testing::EndsWith("\r\n\r\nname=Ay%C5%9Fe+%26+G%C3%BCl&pin=1")));
}

TEST_F(WebRequests, TryAgainWhenTheConnectionBreaks) {
    // The first two connections end without an answer, the third succeeds, and all later ones are
    // reset.
    Peer peer([&](PeerConnection& connection) {
        connection.ReadRequest();
        if (peer.Connections() == 3) connection.Answer("200 OK", "third");
        else if (peer.Connections() > 3) connection.Reset();
    });
    EXPECT_EQ(Get(peer.Address()).Response->Text(), "third");
    const WebResult result = Get(peer.Address());
    // The first request needed three connections. The second used four, its first attempt and
    // three retries, before it gave up.
    EXPECT_EQ(peer.Connections(), 3 + 4);
    EXPECT_EQ(Kind(result), WebError::NetworkingError);
    EXPECT_EQ(result.ErrorInfo()->Message,
              "Gave up retrying after low-level network error: The network connection was lost.");
    EXPECT_THAT(events, ElementsAre("started", "success:None", "started", "error:NetworkingError"));
}

TEST_F(WebRequests, HaveOneTimeOutForAllTheirAttempts) {
    // Atomic because the handlers run on the peer's threads while the test reads it.
    std::atomic<int> waiting = 0;
    Peer peer([&](PeerConnection& connection) {
        connection.ReadRequest();
        const int number = ++waiting;
        // The first connection ends unanswered once the clock shows 10 seconds, which causes a
        // second attempt. That one never gets an answer.
        if (number == 1)
            while (engine::clock.RealTime() < 10) std::this_thread::yield();
        else connection.WaitForEnd();
    });
    const auto request = client->CreateRequest(peer.Address(), WebMethod::Get);
    const auto sent = request->Send();
    ASSERT_TRUE(tests::WaitUntil([&] { return waiting == 1; }, Step));
    engine::StepFrame(10);
    ASSERT_TRUE(tests::WaitUntil([&] { return waiting == 2; }, Step));
    // 10 + 5 is exactly the limit of 15 seconds, which is not yet over; the next 0.1 passes it. If
    // the second attempt had a time-out of its own, it would have 10 seconds left.
    engine::StepFrame(5);
    // Nothing is expected to happen here, so the wait is kept short.
    EXPECT_FALSE(tests::WaitUntil([&] { return sent.IsDone(); }, Step, 0.05));
    engine::StepFrame(0.1);
    EXPECT_EQ(Await(sent).ErrorInfo()->Message, "Request timed out after 15 seconds.");
    EXPECT_THAT(events, ElementsAre("started", "error:Timeout"));
}

TEST_F(WebRequests, WithoutTimeForAnotherAttemptEndWithAnEvent) {
    Peer peer([&](PeerConnection& connection) {
        connection.ReadRequest();
        while (engine::clock.RealTime() < 15) std::this_thread::yield();
        connection.Reset();
    });
    // Requests take this setting over when they are created; the request itself is released
    // further down.
    client->SetHoldCompletion(true);
    const auto request = client->CreateRequest(peer.Address(), WebMethod::Get);
    const auto sent = request->Send();
    ASSERT_TRUE(tests::WaitUntil([&] { return peer.Connections() == 1; }, Step));
    // The connection breaks when no time is left for a retry, so the result is a time-out and not
    // a network error.
    engine::StepFrame(15);    // the connection is lost before the time-out is noticed
    // Completion is still held back, so the task must stay open although the request can get no
    // further.
    EXPECT_FALSE(tests::WaitUntil([&] { return sent.IsDone(); }, Step, 0.05));
    request->SetHoldCompletion(false);
    EXPECT_EQ(Kind(Await(sent)), WebError::Timeout);
    EXPECT_THAT(events, ElementsAre("started", "error:Timeout"));
}

TEST_F(WebRequests, GiveUpWhenNothingMoves) {
    std::atomic<bool> isHalf = false;
    Peer peer([&](PeerConnection& connection) {
        connection.ReadRequest();
        // Announces 8 bytes and sends 4, so the progress stays at 0.5.
        connection.Write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
        isHalf = true;
        connection.WaitForEnd();
    });
    const auto request = client->CreateRequest(peer.Address(), WebMethod::Get);
    request->SetProgressTimeoutTimeSpan(TimeSpan::FromSeconds(2.5));
    const auto sent = request->Send();
    // The flag only says that the peer has written; the progress says that the client has received
    // it.
    ASSERT_TRUE(tests::WaitUntil([&] { return isHalf && request->Progress() == 0.5f; }, Step));
    Step();    // the half may have come between two frames: the request sees it too before time goes on
    // Exactly 2.5 seconds without progress are still allowed, and the next 0.1 is too much. The
    // overall time-out is far from over.
    engine::StepFrame(2.5);
    EXPECT_FALSE(sent.IsDone());
    engine::StepFrame(0.1);
    EXPECT_EQ(Await(sent).ErrorInfo()->Message, "Request made no progress for 2.5 seconds and timed out.");
    EXPECT_TRUE(sent.Result().IsRetryable);
}

TEST_F(WebRequests, EndWhenTheyAreDisposed) {
    Peer peer([](PeerConnection& connection) { connection.WaitForEnd(); });
    const auto request = client->CreateRequest(peer.Address(), WebMethod::Get);
    const auto sent = request->Send();
    // A request can be sent once. The second call returns a finished task with an error and leaves
    // the first one running.
    EXPECT_THAT(request->Send().Result().ErrorInfo()->Message, HasSubstr("sent"));
    request->Dispose();
    EXPECT_EQ(Kind(Await(sent)), WebError::Canceled);
    client->Dispose();
    // A disposed client makes no more requests and returns null.
    EXPECT_EQ(client->CreateRequest(peer.Address(), WebMethod::Get), nullptr);
}

TEST_F(WebRequests, ThatAreDisposedAsTheyStartNeverGoOut) {
    Peer peer([](PeerConnection& connection) { connection.ReadRequest(), connection.Answer("200 OK"); });
    const auto request = client->CreateRequest(peer.Address(), WebMethod::Post);
    // Disposes the request from within its own start event, before anything has gone out.
    const auto onStarted = request->OnRequestStarted.Subscribe([](const auto& args) { args.Request->Dispose(); });
    const auto sent = request->Send();
    // The task is already done when Send returns, without a single frame.
    ASSERT_TRUE(sent.IsDone());
    EXPECT_EQ(Kind(sent.Result()), WebError::Canceled);

    const auto patient = client->CreateRequest(peer.Address(), WebMethod::Get);
    // Even the longest time-out there is must not end the request early.
    patient->SetTimeoutTimeSpan(TimeSpan::Max());
    EXPECT_EQ(Kind(Await(patient->Send())), WebError::None);
    // The one connection belongs to the second request, so the disposed one never reached the
    // peer.
    EXPECT_EQ(peer.Connections(), 1);
}

TEST_F(WebRequests, WithoutAServerTellWhy) {
    // A proxy could answer in place of the missing host or port and so change the errors expected
    // below.
    tests::LeaveProxiesOut();
    const tests::Certificate certificate("localhost");
    Peer babbling([](PeerConnection& connection) { connection.ReadRequest(), connection.Write("\x01 what?\r\n\r\n"); });
    // Unlike in the test of the periodic check, this certificate is not made trusted, so the
    // handshake fails on every attempt until the retries are used up.
    Peer untrusted([](PeerConnection& connection) { connection.Answer("200 OK"); }, &certificate);
    const struct {
        std::string url;
        WebError kind;
        std::string message;
    } cases[] = {
        {"http://127.0.0.1:" + std::to_string(tests::FreePort()), WebError::UnknownError,
         "Cannot connect to destination host"},
        {"http://" + tests::UnknownHost + "/", WebError::NoDns, "Could not resolve host: " + tests::UnknownHost},
        {untrusted.Address(), WebError::SslError, "Gave up retrying after low-level network error: -1200,"},
        {babbling.Address(), WebError::UnknownError, ""},
        {"nowhere", WebError::UnknownError, "The URL given was not valid: nowhere.  Exception: "},
        {"", WebError::UnknownError, "Precondition Failed! "},
    };
    for (const auto& [url, kind, message] : cases) {
        const WebResult result = Get(url);
        EXPECT_EQ(Kind(result), kind) << url;
        // Only a part is compared, as the rest of the message can come from the platform.
        EXPECT_THAT(result.ErrorInfo()->Message, HasSubstr(message));
    }
}

TEST_F(WebRequests, GoOutFromOtherThreadsToo) {
    Peer peer([](PeerConnection& connection) { connection.ReadRequest(), connection.Answer("200 OK", "fine"); });
    // Optional because the task is assigned inside the thread. The join makes sure that it is
    // there before the test's own thread steps the frames that finish it.
    std::optional<Task<WebResult>> sent;
    std::thread([&] { sent = client->CreateRequest(peer.Address(), WebMethod::Get)->Send(); }).join();
    EXPECT_EQ(Await(*sent).Response->Text(), "fine");
}

TEST_F(WebRequests, KnowTheErrorsOfEveryPhone) {
    // A status header of a million characters without a number in it must end as an unknown error.
    std::string endless;
    while (endless.size() < 1'000'000) endless += "HTTP ";
    // Two separate judgements: whether the caller may try again later, and whether the request
    // repeats the attempt by itself. The row with -1202 has only the second, the one with -1001
    // only the first. A missing status can come from the error text, as in "404: gone", or from
    // the STATUS header. A status of 500 outweighs a text that speaks of a time-out, while 200
    // with an error stays unknown.
    const struct {
        PlatformWebRequest::Outcome outcome;
        WebError kind;
        bool isRetryable, isTriedAgain;
        int status = 0;
    } cases[] = {
        {{0, "-1009, offline"}, WebError::NoInternet, true, true},
        {{0, "-1202, untrusted"}, WebError::SslError, false, true},
        {{0, "-1001, late"}, WebError::Timeout, true, false},
        {{0, "-2000, cache"}, WebError::UnknownError, false, false},
        {{0, "java.net.UnknownHostException: x"}, WebError::NoDns, true, false},
        {{0, "javax.net.ssl.SSLHandshakeException: x"}, WebError::UnknownError, false, true},
        {{0, "Network is unreachable"}, WebError::NoInternet, true, false},
        {{0, "404: gone"}, WebError::Status, false, false, 404},
        {{0, "corrupt response", {{"STATUS", "HTTP/1.1 504"}}}, WebError::Status, true, false, 504},
        {{0, "corrupt response", {{"STATUS", endless}}}, WebError::UnknownError, false, false},
        {{500, "timeout exceeded"}, WebError::Status, false, false, 500},
        {{200, "api error"}, WebError::UnknownError, false, false, 200},
    };
    // Never sent: GetResult works only on the outcome it is given, so one request serves all the
    // rows.
    const auto request =
        std::make_shared<PlatformWebRequest>(/*rewriteHook=*/nullptr, NetSettings(), "", WebMethod::Get);
    for (const auto& [outcome, kind, isRetryable, isTriedAgain, status] : cases) {
        const WebResult result = request->GetResult(outcome);
        EXPECT_EQ(Kind(result), kind) << *outcome.Error;
        EXPECT_EQ(result.IsRetryable, isRetryable) << *outcome.Error;
        // There is a response even where no server answered; its status is then 0.
        EXPECT_EQ(result.Response->Status(), status);
        EXPECT_EQ(PlatformWebRequest::IsRetryableLowLevelNetworkError(outcome.Error), isTriedAgain) << *outcome.Error;
    }
}

}    // namespace
}    // namespace Vantor::Core::Net
