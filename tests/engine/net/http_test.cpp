#include "engine/net/http.h"

#include <dlfcn.h>
#include <gmock/gmock.h>

#include <ctime>

#include "engine/base/clock.h"
#include "tests/engine/net/moving_host.h"
#include "tests/support/deaf_server.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

using namespace engine;
using namespace testing;
using tests::Peer;
using tests::PeerConnection;

static std::atomic<int> secondsPassedForCurl = 0, secondsForEachLookUp = 0;

static int SecondsPassedFor(const void* caller) {
    const int seconds = secondsPassedForCurl + secondsForEachLookUp * tests::movingHost.lookUps;
    Dl_info place;
    const bool isCurl = seconds != 0 && dladdr(caller, &place) != 0 &&
                        std::string_view(place.dli_fname).find("libcurl") != std::string_view::npos;
    return isCurl ? seconds : 0;
}

// These two replace the system's functions. For libcurl, time can pass at once.
extern "C" int clock_gettime(clockid_t id, timespec* now) noexcept {
    static const auto read = reinterpret_cast<decltype(&clock_gettime)>(dlsym(RTLD_NEXT, "clock_gettime"));
    const int result = read(id, now);
    now->tv_sec += SecondsPassedFor(__builtin_return_address(0));
    return result;
}
extern "C" time_t time(time_t* copy) noexcept {
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    now.tv_sec += SecondsPassedFor(__builtin_return_address(0));
    if (copy) *copy = now.tv_sec;
    return now.tv_sec;
}

namespace {

HttpRequest Request(const std::string& method, const std::string& address) {
    HttpRequest request(method, address);
    request.AllowPlainHttp();
    return request;
}

void SendAndWait(HttpRequest& request) {
    ReportIfFails(request.Send());
    ASSERT_TRUE(tests::WaitUntil([&] { return request.IsDone(); }));
}

TEST(Http, SendsWhatWasSetAndBringsTheWholeAnswer) {
    std::string seen;
    Peer peer([&](PeerConnection& connection) {
        seen = connection.ReadRequest();
        connection.Answer("200 OK", "gül", "X-Kind: one\r\nx-kind: two\r\n");
    });
    HttpRequest request = Request("PUT", peer.Address("/a?b=c"));
    request.SetHeader("Token", "old");
    request.SetHeader("token", "new");
    request.SetBody(Bytes(2'000'000, 'x'));
    const Task<> task = request.Send();
    EXPECT_FALSE(task.IsDone());
    ASSERT_TRUE(tests::WaitUntil([&] { return task.IsDone(); }));

    EXPECT_THAT(seen, StartsWith("PUT /a?b=c HTTP/1.1\r\n"));
    EXPECT_THAT(seen, HasSubstr("\r\ntoken: new\r\n"));
    EXPECT_THAT(seen, AllOf(Not(HasSubstr("old")), Not(HasSubstr("Expect")), Not(HasSubstr("Content-Type"))));
    EXPECT_THAT(seen, EndsWith("\r\n\r\n" + std::string(2'000'000, 'x')));
    EXPECT_EQ(request.Status(), 200);
    EXPECT_EQ(request.Error(), std::nullopt);
    EXPECT_EQ(request.Text(), "gül");
    EXPECT_EQ(request.Header("X-KIND"), "one");
    EXPECT_EQ(request.UploadProgress(), 1);
    EXPECT_EQ(request.DownloadProgress(), 1);
}

TEST(Http, AFormIsEncodedInNamesAndValues) {
    std::string seen;
    Peer peer([&](PeerConnection& connection) {
        seen = connection.ReadRequest();
        connection.Answer("204 No Content");
    });
    HttpRequest request = Request("POST", peer.Address());
    request.SetForm({{"a b", "1&2"}, {"ş", ""}});
    SendAndWait(request);
    EXPECT_THAT(seen, HasSubstr("Content-Type: application/x-www-form-urlencoded\r\n"));
    EXPECT_THAT(seen, EndsWith("\r\n\r\na+b=1%262&%C5%9F="));
}

// Callers decide by these texts what to do next.
TEST(Http, EveryFailureHasItsText) {
    const auto answer = [](std::string text) {
        return [text](PeerConnection& connection) {
            connection.ReadRequest();
            connection.Write(text);
        };
    };
    const auto reset = [](PeerConnection& connection) {
        connection.ReadRequest();
        connection.Reset();
    };
    const std::string lost = "The network connection was lost.";
    const std::string cut = "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
    const std::string missing = "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone";
    const struct {
        std::string method;
        Peer::Script script;
        Matcher<std::string> error;
        int status = 0;
        std::string body = "";
    } cases[] = {
        {"GET", answer(missing), Eq("HTTP/1.1 404 Not Found"), 404, "gone"},
        {"GET", answer(""), Eq(lost)},
        {"PUT", answer(""), Eq(lost)},
        {"DELETE", reset, Eq(lost)},
        {"GET", answer(cut), Eq(lost)},
        {"POST", answer(""), Eq("Connection reset by peer")},
        {"PATCH", reset, Eq("Connection reset by peer")},
        {"POST", answer(cut), Eq("Connection reset by peer")},
        {"GET", answer("\x01 what?\r\n\r\n"), AllOf(Not(IsEmpty()), Ne(lost))},
        {"GET", answer("HTTP/1.1 200 OK\r\n\r\n" + std::string(1001, 'x')), Eq("The answer is too large")},
        {"GET", answer("HTTP/1.1 200 OK\r\nX: " + std::string(1001, 'x') + "\r\n\r\n"), Eq("The answer is too large")},
    };
    for (const auto& [method, script, error, status, body] : cases) {
        Peer peer(script);
        HttpRequest request = Request(method, peer.Address());
        request.SetLimit(1000);
        SendAndWait(request);
        EXPECT_THAT(request.Error().value_or("none"), error) << method;
        EXPECT_EQ(request.Status(), status);
        EXPECT_EQ(request.Text(), body);
        EXPECT_EQ(peer.Connections(), 1);
    }
}

TEST(Http, WithoutAServerTheTextTellsWhy) {
    tests::LeaveProxiesOut();
    const struct {
        std::string address;
        Matcher<std::string> error;
        std::string header = "fine";
    } cases[] = {
        {"http://127.0.0.1:" + std::to_string(tests::FreePort()), HasSubstr("Cannot connect to destination host")},
        {"http://" + tests::UnknownHost + "/x", Eq("Could not resolve host: " + tests::UnknownHost)},
        {"http://255.255.255.255/", Eq("Network is unreachable")},
        {"no address", StartsWith("-1000,")},
        {"file:///etc/hostname", StartsWith("-1002,")},
        {"http://127.0.0.1/", StartsWith("-1000,"), "one\r\nX-Other: two"},
    };
    for (const auto& [address, error, header] : cases) {
        HttpRequest request = Request("GET", address);
        request.SetHeader("X-One", header);
        SendAndWait(request);
        EXPECT_THAT(request.Error().value_or("none"), error) << address;
        EXPECT_EQ(request.Status(), 0);
    }
    Peer peer([](PeerConnection& connection) { connection.Answer("200 OK"); });
    HttpRequest plain("GET", peer.Address());
    SendAndWait(plain);
    EXPECT_THAT(plain.Error().value_or("none"), StartsWith("-1002,"));
    EXPECT_EQ(peer.Connections(), 0);
}

TEST(Http, OnlyOtherMachinesAreAskedThroughAProxy) {
    const auto answer = [](const char* text) {
        return [text](PeerConnection& connection) { connection.ReadRequest(), connection.Answer("200 OK", text); };
    };
    Peer proxy(answer("proxy")), peer(answer("peer"));
    setenv("http_proxy", proxy.Address().c_str(), true);
    for (const auto& [address, who] : {std::pair(peer.Address(), "peer"),
                                       {peer.Address("/", "127.0.0.1"), "peer"},
                                       {"http://" + tests::UnknownHost, "proxy"}}) {
        HttpRequest request = Request("GET", address);
        SendAndWait(request);
        EXPECT_EQ(request.Text(), who) << address;
    }
    tests::LeaveProxiesOut();
}

TEST(Http, OnlyTrustedCertificatesOfThatHostWillDo) {
    const tests::Certificate certificate("localhost");
    std::atomic<int> requests = 0;
    Peer peer(
        [&](PeerConnection& connection) {
            if (!connection.ReadRequest().empty()) ++requests;
            connection.Answer("200 OK", "secret");
        },
        &certificate);
    const auto errorOf = [&](const std::string& host) {
        HttpRequest request("POST", peer.Address("/", host));
        SendAndWait(request);
        return request.Error().value_or(request.Text());
    };
    EXPECT_THAT(errorOf("localhost"), StartsWith("-1200,"));
    TrustCertificates(certificate.File());
    EXPECT_EQ(errorOf("localhost"), "secret");
    EXPECT_THAT(errorOf("127.0.0.1"), StartsWith("-1200,"));
    EXPECT_EQ(requests, 1);
    TrustCertificates("");
}

TEST(Http, ATimeoutIsNeverEarly) {
    engine::clock.TakeInHand();
    std::atomic<bool> asked = false;
    Peer peer([&](PeerConnection& connection) {
        connection.ReadRequest();
        connection.Write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
        asked = true;
        connection.WaitForEnd();
        asked = false;
    });
    HttpRequest request = Request("GET", peer.Address());
    request.SetTimeout(3);
    ReportIfFails(request.Send());
    ASSERT_TRUE(tests::WaitUntil([&] { return asked && request.DownloadProgress() == 0.5f; }));
    engine::clock.Advance(3);
    EXPECT_FALSE(tests::WaitUntil([&] { return request.IsDone(); }, tests::RunPosted, 0.1));
    engine::clock.Advance(0.1);
    ASSERT_TRUE(tests::WaitUntil([&] { return request.IsDone() && !asked; }));
    EXPECT_EQ(request.Error(), "Request timeout");
    EXPECT_EQ(request.Status(), 0);
    engine::clock.Release();
}

// Pictures have no time-out of their own.
TEST(Http, ATransferThatBringsNothingForAMinuteEnds) {
    Peer peer([](PeerConnection& connection) {
        if (connection.ReadRequest().starts_with("GET /other")) return connection.Answer("200 OK");
        connection.Write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
        connection.WaitForEnd();
    });
    HttpRequest request = Request("GET", peer.Address());
    ReportIfFails(request.Send());
    ASSERT_TRUE(tests::WaitUntil([&] { return request.DownloadProgress() == 0.5f; }));
    const auto pass = [&](int seconds) {
        secondsPassedForCurl += seconds;
        HttpRequest other = Request("GET", peer.Address("/other"));
        SendAndWait(other);    // after which the web thread has looked at the first one, too
    };
    pass(10);
    pass(20);
    EXPECT_FALSE(request.IsDone());
    pass(60);
    ASSERT_TRUE(tests::WaitUntil([&] { return request.IsDone(); }));
    EXPECT_EQ(request.Error(), "Request timeout");
}

// The server closes a kept connection just as the next request arrives: did it act on it?
TEST(Http, OnAConnectionThatDiedOnlyRepeatableRequestsAreSentAgain) {
    for (const std::string method : {"POST", "GET"}) {
        std::atomic<int> requests = 0;
        Peer peer([&](PeerConnection& connection) {
            for (int i = 0; i < 2 && !connection.ReadRequest().empty(); ++i) {
                ++requests;
                if (i == 0) connection.Answer("200 OK");
            }
        });
        HttpRequest first = Request("GET", peer.Address()), second = Request(method, peer.Address());
        SendAndWait(first);
        SendAndWait(second);
        EXPECT_EQ(second.Error().value_or("none"), method == "POST" ? "Connection reset by peer" : "none");
        EXPECT_EQ(requests, method == "POST" ? 2 : 3);
    }
}

// When the network changes, or a router forgets a connection, nobody is told.
TEST(Http, AConnectionThatWasIdleForLongIsNotTrusted) {
    Peer peer([](PeerConnection& connection) {
        while (!connection.ReadRequest().empty()) connection.Answer("200 OK");
    });
    for (const auto& [pause, connections] : {std::pair(0, 1), {0, 1}, {7, 2}}) {
        secondsPassedForCurl += pause;
        HttpRequest request = Request("POST", peer.Address());
        SendAndWait(request);
        EXPECT_EQ(request.Status(), 200);
        EXPECT_EQ(peer.Connections(), connections) << pause;
    }
}

// The network of a hotel leads all names to its portal, until the guest has signed in there.
TEST(Http, ANameThatLedToNoAnswerIsLookedUpAnewButNotAtOnce) {
    Peer peer([](PeerConnection& connection) {
        connection.ReadRequest();
        connection.Answer("200 OK", "", "Connection: close\r\n");
    });
    tests::LeaveProxiesOut();
    const auto right = "127.0.0.1", wrong = "127.0.0.2";
    tests::movingHost.lookUps = 0;
    engine::clock.TakeInHand();
    const struct {
        int pause;
        const char* address;
        int status, lookUps;
    } requests[] = {{0, wrong, 0, 1}, {0, right, 0, 1}, {1, right, 200, 2}, {30, wrong, 200, 2}, {60, right, 200, 3}};
    for (const auto& [pause, address, status, lookUps] : requests) {
        engine::clock.Advance(pause);
        secondsPassedForCurl += pause;
        tests::movingHost.address = address;
        HttpRequest request = Request("GET", peer.Address("/", tests::movingHost.name));
        SendAndWait(request);
        EXPECT_EQ(request.Status(), status);
        EXPECT_EQ(tests::movingHost.lookUps, lookUps);
    }
    engine::clock.Release();
}

// Where names are slow, answers are late, too, and another look-up would make the next one later still.
TEST(Http, ATimeOutLeadsToANewLookUpUnlessNamesAreSlow) {
    tests::LeaveProxiesOut();
    tests::movingHost.address = "127.0.0.1";
    engine::clock.TakeInHand();
    for (const auto& [seconds, lookUps] : {std::pair(3, 1), {-3, 3}}) {    // -3: quick, also on a busy machine
        std::atomic<int> asked = 0;
        Peer peer([&](PeerConnection& connection) {
            connection.ReadRequest();
            if (++asked % 2 == 0) connection.Answer("200 OK", "", "Connection: close\r\n");
            else connection.WaitForEnd();
        });
        tests::movingHost.lookUps = 0;
        secondsForEachLookUp = seconds;
        for (const int status : {0, 200, 0, 200}) {
            const int before = asked;
            HttpRequest request = Request("GET", peer.Address("/", tests::movingHost.name));
            request.SetTimeout(3);
            ReportIfFails(request.Send());
            ASSERT_TRUE(tests::WaitUntil([&] { return asked > before; }));
            if (status == 0) engine::clock.Advance(4);
            ASSERT_TRUE(tests::WaitUntil([&] { return request.IsDone(); }));
            EXPECT_EQ(request.Status(), status);
            engine::clock.Advance(1);
        }
        EXPECT_EQ(tests::movingHost.lookUps, lookUps);
        secondsForEachLookUp = 0;
        engine::clock.Advance(60);    // long enough for what was slow to count no more
    }
    engine::clock.Release();
}

TEST(Http, AnAddressThatDoesNotAnswerLeavesTimeForTheNextOne) {
    tests::LeaveProxiesOut();
    Peer peer([](PeerConnection& connection) { connection.ReadRequest(), connection.Answer("200 OK"); });
    const tests::DeafServer deaf("127.0.0.2", peer.Port());
    for (const auto& [host, pause, error] :
         {std::tuple("two-addresses.test", 4, "none"), {"127.0.0.2", 8, "Request timeout"}}) {
        HttpRequest request = Request("GET", peer.Address("/", host)), other = Request("GET", peer.Address());
        ReportIfFails(request.Send());
        SendAndWait(other);    // meanwhile the first one has begun
        secondsPassedForCurl += pause;
        ASSERT_TRUE(tests::WaitUntil([&] { return request.IsDone(); }));
        EXPECT_EQ(request.Error().value_or("none"), error);
    }
}

TEST(Http, RedirectsCarryNoSecretsToAnotherHost) {
    std::string seen;
    Peer other([&](PeerConnection& connection) {
        seen = connection.ReadRequest();
        connection.Answer("200 OK", "other");
    });
    std::string target, status;
    Peer peer([&](PeerConnection& connection) {
        for (std::string request; !(request = connection.ReadRequest()).empty();) {
            if (request.find(" /start ") == std::string::npos) seen = request, connection.Answer("200 OK", "same");
            else connection.Answer(status, "moved", "Location: " + target + "\r\n");
        }
    });
    const auto hasToken = HasSubstr("token: secret"), hasPin = HasSubstr("pin=4");
    const auto isClean = AllOf(HasSubstr("Accept-Language: tr"), Not(HasSubstr("secret")), Not(hasPin));
    const struct {
        std::string method, status, target, result;
        Matcher<std::string> seen;
    } cases[] = {
        {"GET", "302 Found", "/next", "same", AllOf(StartsWith("GET /next "), hasToken)},
        {"POST", "302 Found", "/next", "same", AllOf(StartsWith("GET /next "), hasToken, Not(hasPin))},
        {"POST", "307 Temporary Redirect", "/next", "same", AllOf(StartsWith("POST /next "), hasToken, hasPin)},
        {"GET", "301 Moved Permanently", other.Address(), "other", isClean},
        {"POST", "303 See Other", other.Address(), "other", AllOf(StartsWith("GET / "), isClean)},
        {"POST", "308 Permanent Redirect", other.Address(), "Redirected to another host", IsEmpty()},
        {"GET", "302 Found", "file:///etc/hostname", "-1002, file is not allowed here", IsEmpty()},
        {"GET", "302 Found", "/start", "Too many redirects", IsEmpty()},
    };
    for (const auto& test : cases) {
        seen.clear();
        target = test.target;
        status = test.status;
        HttpRequest request = Request(test.method, peer.Address("/start"));
        request.SetHeader("token", "secret");
        request.SetHeader("Accept-Language", "tr");
        if (test.method == "POST") request.SetForm({{"pin", "4"}});
        SendAndWait(request);
        EXPECT_EQ(request.Error().value_or(request.Text()), test.result) << test.method << " " << test.status;
        EXPECT_THAT(seen, test.seen);
    }
}

TEST(Http, DisposeCancelsInSilenceAndLettingGoDoesNot) {
    std::atomic<int> open = 0, answered = 0;
    Peer peer([&](PeerConnection& connection) {
        const bool waits = connection.ReadRequest().starts_with("GET /wait");
        ++open;
        if (waits) connection.WaitForEnd();
        else ++answered, connection.Answer("200 OK");
        --open;
    });
    HttpRequest request = Request("GET", peer.Address("/wait"));
    bool told = false;
    request.Send().WhenDone([&] { told = true; });
    ASSERT_TRUE(tests::WaitUntil([&] { return open == 1; }));
    request.Dispose();
    request.Dispose();
    ASSERT_TRUE(tests::WaitUntil([&] { return open == 0; }));

    Request("GET", peer.Address("/go")).Send().WhenDone([&] { told = true; });
    ASSERT_TRUE(tests::WaitUntil([&] { return told; }));
    EXPECT_EQ(answered, 1);
    EXPECT_FALSE(request.IsDone());
}

}    // namespace
