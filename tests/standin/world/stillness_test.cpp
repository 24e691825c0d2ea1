/*
 * Checks that Settle and Step come back only when the work under way has arrived: web requests,
 * requests started by answers, socket bytes and the closing of a line. Work that a fault holds
 * back must not block them, and it ends when enough of the world's time has been stepped through.
 * ListeningSocket is the client for the socket part. It reads in a chain of callbacks and posts
 * what it has parsed to the main thread, where the tests look at it.
 */
#include <gmock/gmock.h>

#include <array>

#include "engine/async/main_thread.h"
#include "engine/net/tcp.h"
#include "tests/standin/web/web_call.h"
#include "tests/standin/world/world_fixture.h"

// Nothing here waits but the world: what is expected must be there when Settle or Step returns.
namespace tests {
namespace {

using standin::Fault;
using standin::WebFault;

// Reads on the pool and hands over on the main thread, as the client's transport does.
class ListeningSocket : public std::enable_shared_from_this<ListeningSocket> {
public:
    void Open(int port) {
        // The callback holds a shared pointer to the socket, so a socket must be owned by a
        // shared_ptr before Open is called.
        tcp.Connect("127.0.0.1", port).WhenDone([self = shared_from_this()] { self->Read(); });
    }
    void Say(const Json& message) {
        engine::ReportIfFails(tcp.Write(engine::ToBytes(standin::ToFrame(message.dump(), Key))));
    }

    engine::TcpClient tcp;
    // This and hasEnded are written only by what Read posts to the main thread, so a test can look
    // at them there without a lock.
    std::vector<int> commands;
    bool hasEnded = false;

private:
    static constexpr auto Key = "71036140";

    // Handles one read at a time: the next starts after the bytes are parsed and the result is
    // posted, so _bytes and _reader have one user and the commands keep their order. A failed read
    // counts as 0 bytes, the same as the end of the line, and stops the chain.
    void Read() {
        const auto reading = tcp.Read(_bytes.data(), _bytes.size());
        reading.WhenDone([self = shared_from_this(), reading] {
            const std::size_t count = reading.IsCompleted() ? reading.Result() : 0;
            const auto texts = self->_reader.Read({reinterpret_cast<const char*>(self->_bytes.data()), count});
            engine::mainThread.Post([self, texts, count] {
                for (const auto& text : texts) self->commands.push_back(Json::parse(*text)["command"]);
                self->hasEnded = !count;
            });
            if (count) self->Read();
        });
    }

    std::array<std::uint8_t, 256> _bytes;
    // Kept between reads, because a frame may be spread over several of them, down to one byte
    // each.
    standin::FrameReader _reader{Key};
};

using StandinStillness = WorldTest;

TEST_F(StandinStillness, WaitsForRequestsThatAnswersStartAndKeepsTheirOrder) {
    Open();
    std::vector<int> order;
    const WebCall call{"GET", world->Backend().Address() + "/forcedupdate"};
    // Ten chains start from the numbers 0 to 9, and each answer asks for the number 10 higher
    // while that is below 50. Chain 3 asks for 3, 13, 23, 33 and 43, so 50 answers come in all.
    const std::function<void(int)> ask = [&](int number) {
        call.Start().Send().WhenDone([&, number] {
            order.push_back(number);
            if (number + 10 < 50) ask(number + 10);
        });
    };
    for (int number = 0; number < 10; ++number) ask(number);
    world->Settle();
    EXPECT_EQ(order.size(), 50u);
    // Only the first ten were started in a known order; the later ones depend on the answers.
    EXPECT_TRUE(std::ranges::is_sorted(order.begin(), order.begin() + 10));

    const auto frames = engine::clock.FrameCount();
    // A step this short is a single frame.
    world->Step(0.05);
    EXPECT_EQ(engine::clock.FrameCount(), frames + 1);
}

TEST_F(StandinStillness, GoesOnPastWhatAFaultHoldsBack) {
    Open();
    const auto start = [&](const std::string& path) {
        engine::HttpRequest request("GET", world->Backend().Address() + "/" + path);
        request.AllowPlainHttp();
        request.SetTimeout(3);
        engine::ReportIfFails(request.Send());
        return request;
    };
    world->Backend().Fail("forcedupdate", WebFault::Slow(2));
    world->Backend().Fail("support", WebFault::Hanging());
    const auto slow = start("forcedupdate"), hanging = start("support");
    // The steps add up to 1.95, 2.05 and 3.05 seconds: just before the slow answer at 2, just
    // after it, and just after the timeout of 3 that ends the hanging request.
    world->Step(1.95);
    EXPECT_FALSE(slow.IsDone());
    world->Step(0.1);
    EXPECT_EQ(slow.Status(), 200);
    EXPECT_FALSE(hanging.IsDone());
    world->Step(1);
    EXPECT_EQ(hanging.Error(), "Request timeout");

    world->Backend().SetRefusing(true);
    const auto refused = start("forcedupdate");
    world->Settle();
    // A refused connection is an end as well, so Settle needs no step of time for it.
    EXPECT_TRUE(refused.IsDone());
}

TEST_F(StandinStillness, WaitsForEveryByteOfASocketAndForItsEnd) {
    Open();
    const Player player = LogIn();
    // The second round sends the same answers byte by byte, and they must be just as complete
    // after one Settle.
    for (const Fault pace : {Fault::None, Fault::ByteByByte}) {
        world->Game().Do(pace);
        const auto socket = std::make_shared<ListeningSocket>();
        socket->Open(world->Game().Port());
        world->Settle();
        socket->Say({{"command", 1000}, {"uid", player.id}, {"secret", player.hash}, {"deviceId", player.device}});
        world->Settle();
        EXPECT_THAT(socket->commands, testing::ElementsAre(1000, 1045));

        world->Game().PushBalance(player.id);
        world->Step(0.15);
        EXPECT_EQ(socket->commands.back(), 1020);

        // The line is closed once by the client and once by the game. Either way the reading has
        // to end and the game must count no open line.
        if (pace == Fault::None) socket->tcp.Close();
        else world->Game().Do(Fault::Close);
        world->Settle();
        EXPECT_TRUE(socket->hasEnded);
        EXPECT_EQ(world->Game().Lines(), 0);
    }
}

}    // namespace
}    // namespace tests
