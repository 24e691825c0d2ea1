#include "standin/web/web_server.h"

#include <gtest/gtest.h>

#include <atomic>

#include "engine/base/clock.h"
#include "standin/web/http_codec.h"
#include "tests/standin/web/web_call.h"

namespace tests {
namespace {

using standin::WebFault;

struct StandInWebServer : testing::Test {
    StandInWebServer() {
        engine::clock.TakeInHand();
        server.Route("POST", "players/*/claim", [this](const standin::WebRequest&) {
            ++claims;
            return standin::WebAnswer{.body = R"({"prize":5,"error":""})"};
        });
    }
    ~StandInWebServer() override { engine::clock.Release(); }

    WebCall Claim() const { return {"POST", server.Address() + "/players/7/claim?"}; }

    std::atomic<int> claims = 0;
    standin::WebServer server;
};

TEST_F(StandInWebServer, KeepsWhatItWasAskedDecoded) {
    const std::string longText(300'000, 'x');
    const WebCall call{"POST",
                       server.Address() + "/players/7/claim?type=a+b",
                       "name=%C5%9Eule+%26+Can&text=" + longText,
                       {{"Content-Type", "application/x-www-form-urlencoded"}, {"Token", "t"}}};
    EXPECT_EQ(call.Finish().Status(), 200);
    EXPECT_EQ((WebCall{"GET", server.Address() + "/players/7/claim"}.Finish().Status()), 404);

    const auto requests = server.Requests("players/*/claim");
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].Value("type"), "a b");
    EXPECT_EQ(requests[0].Value("name"), "Şule & Can");
    EXPECT_TRUE(requests[0].Value("text") == longText);
    EXPECT_EQ(requests[0].Header("token"), "t");
    EXPECT_EQ(claims, 1);
}

TEST(StandInHttp, RefusesWhatIsNoRequestOrTooLong) {
    const std::string cases[] = {
        "Hello\r\n\r\n",
        "POST / HTTP/1.1\r\nContent-Length: 60000000000\r\n\r\n",
        "GET / HTTP/1.1\r\nCookie: " + std::string(70'000, 'x') + "\r\n\r\n",
        "POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n0\r\nNote: " + std::string(70'000, 'x') + "\r\n\r\n",
        "POST / HTTP/1.1\r\nContent-Encoding: gzip\r\nContent-Length: 5\r\n\r\nplain",
    };
    for (const std::string& request : cases) {
        const auto answer = standin::AnswerHttp(request, [](const auto&) { return standin::WebAnswer{}; });
        EXPECT_TRUE(answer && answer->starts_with("HTTP/1.1 400")) << request.substr(0, 60);
    }
}

TEST_F(StandInWebServer, AFaultTakesThePlaceOfTheAnswer) {
    const struct {
        WebFault fault;
        int status;
        std::string text;
        int claims;
    } cases[] = {
        {WebFault::Status(503, "down"), 503, "down", 0},
        {WebFault::Empty(), 200, "", 0},
        {WebFault::BrokenJson(), 200, R"({"status":tr)", 0},
        {WebFault::WrongTypes(), 200, R"({"prize":"wrong","error":[""]})", 1},
        {WebFault::ClosedLine(), 0, "", 0},
        {WebFault::LostAnswer(), 0, "", 1},
    };
    for (const auto& each : cases) {
        claims = 0;
        server.Fail("players/*/claim", each.fault.Times(1));
        const auto answer = Claim().Finish();
        EXPECT_EQ(answer.Status(), each.status);
        EXPECT_EQ(answer.Text(), each.text);
        EXPECT_EQ(claims, each.claims);
        EXPECT_EQ(Claim().Finish().Text(), R"({"prize":5,"error":""})");
    }
}

TEST_F(StandInWebServer, ASlowAnswerComesByTheClockAndAHangingOneNever) {
    server.Fail("*", WebFault::Hanging());
    server.Fail("*", WebFault::Slow(5).Times(1));
    auto slow = Claim().Start();
    ASSERT_TRUE(WaitUntil([&] { return server.Requests().size() == 1; }));
    auto hanging = Claim().Start();
    ASSERT_TRUE(WaitUntil([&] { return server.Requests().size() == 2; }));
    server.Mend();

    engine::clock.Advance(4.9);
    Claim().Finish();
    EXPECT_FALSE(slow.IsDone());
    engine::clock.Advance(0.1);
    ASSERT_TRUE(WaitUntil([&] { return slow.IsDone(); }));
    EXPECT_EQ(slow.Status(), 200);
    EXPECT_FALSE(hanging.IsDone());
    hanging.Dispose();
}

TEST_F(StandInWebServer, RefusesAndListensAgainOnTheSamePort) {
    server.SetRefusing(true);
    EXPECT_EQ(Claim().Finish().Error(), "Cannot connect to destination host");
    server.SetRefusing(false);
    EXPECT_EQ(Claim().Finish().Status(), 200);
}

}    // namespace
}    // namespace tests
