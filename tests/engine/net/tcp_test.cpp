#include "engine/net/tcp.h"

#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

#include <atomic>

#include "engine/base/clock.h"
#include "engine/net/reachability.h"
#include "tests/engine/net/moving_host.h"
#include "tests/support/deaf_server.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

using namespace engine;
using namespace testing;
using tests::Peer;
using tests::PeerConnection;

static std::atomic<bool> doesNameServerAnswer = false, isThreadRefused = false;
static std::atomic<int> unanswered = 0;

// Replaces the system's function, and knows three more names.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    static const auto ask = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    const std::string_view asked = name ? name : "";
    if (asked == "unanswered.test") {
        ++unanswered;
        doesNameServerAnswer.wait(false);
        return EAI_AGAIN;
    }
    if (asked == tests::movingHost.name) return ask(tests::movingHost.LookUp(), service, hints, found);
    if (asked != "two-addresses.test") return ask(name, service, hints, found);
    const int error = ask("127.0.0.2", service, hints, found);
    if (error) return error;
    addrinfo* last = *found;
    while (last->ai_next) last = last->ai_next;
    return ask("127.0.0.1", service, hints, &last->ai_next);
}

// Replaces the system's function, and can refuse the next thread.
extern "C" int pthread_create(pthread_t* thread, const pthread_attr_t* attributes, void* (*run)(void*),
                              void* argument) noexcept {
    static const auto create = reinterpret_cast<decltype(&pthread_create)>(dlsym(RTLD_NEXT, "pthread_create"));
    return isThreadRefused.exchange(false) ? EAGAIN : create(thread, attributes, run, argument);
}

namespace {

template <class T> const Task<T>& Finish(const Task<T>& task) {
    EXPECT_TRUE(tests::WaitUntil([&] { return task.IsDone(); }));
    return task;
}

int CodeOf(const Task<>& task) {
    try {
        Finish(task).Result();
    } catch (const SocketError& error) { return error.code; }
    return 0;
}

TEST(Tcp, ReadsAndWritesUntilThePeerCloses) {
    Peer peer([](PeerConnection& connection) { connection.Write(connection.Read() + "!"); });
    TcpClient client;
    EXPECT_FALSE(client.IsConnected());
    Finish(client.Connect("localhost", peer.Port())).Result();
    EXPECT_TRUE(client.IsConnected());
    Finish(client.Write({'h', 'e', 'y'})).Result();

    std::uint8_t buffer[3];
    std::string text;
    while (const std::size_t count = Finish(client.Read(buffer, sizeof buffer)).Result())
        text.append(buffer, buffer + count);
    EXPECT_EQ(text, "hey!");
    EXPECT_TRUE(client.IsConnected());    // until somebody closes this side

    // The other side is gone for good: the second write at the latest meets a reset, and no signal ends the process.
    while (CodeOf(client.Write({'x'})) == 0) {}
    EXPECT_FALSE(client.IsConnected());
}

TEST(Tcp, CloseEndsWhatIsPending) {
    Peer peer([](PeerConnection& connection) { connection.WaitForEnd(); });
    TcpClient client;
    Finish(client.Connect("127.0.0.1", peer.Port())).Result();
    std::uint8_t buffer[1];
    const Task<std::size_t> read = client.Read(buffer, 1);
    client.Close();
    EXPECT_NE(CodeOf(read), 0);
    EXPECT_FALSE(client.IsConnected());
    EXPECT_EQ(CodeOf(client.Write({1})), 10057);

    auto other = std::make_unique<TcpClient>();
    const Task<> connect = other->Connect("127.0.0.1", tests::FreePort());
    other.reset();
    EXPECT_NE(CodeOf(connect), 0);
}

TEST(Tcp, FailuresCarryTheNumbersThatCallersKnow) {
    const auto connect = [](const std::string& host, int port) {
        TcpClient client;
        return CodeOf(client.Connect(host, port));
    };
    EXPECT_EQ(connect("127.0.0.1", tests::FreePort()), 10061);
    EXPECT_EQ(connect("255.255.255.255", 80), 10051);
    EXPECT_EQ(connect(tests::UnknownHost, 80), 11001);
}

TEST(Tcp, ASocketForIpv6OnlyReachesNoOther) {
    if (!tests::HasIpv6()) GTEST_SKIP() << "this machine has no IPv6";
    Peer peer([](PeerConnection& connection) { connection.WaitForEnd(); }, /*certificate=*/nullptr, "::1");
    TcpClient any, six(TcpClient::Family::OnlyIpv6), wrong(TcpClient::Family::OnlyIpv6);
    EXPECT_EQ(CodeOf(any.Connect("::1", peer.Port())), 0);
    EXPECT_EQ(CodeOf(six.Connect("::1", peer.Port())), 0);
    EXPECT_NE(CodeOf(wrong.Connect("127.0.0.1", peer.Port())), 0);
}

TEST(Tcp, ADeadAddressOrNameHoldsUpNoOther) {
    doesNameServerAnswer = false;
    Peer peer([](PeerConnection& connection) { connection.WaitForEnd(); });
    const tests::DeafServer deaf("127.0.0.2", peer.Port());
    TcpClient unanswered, two, plain;
    const Task<> waiting = unanswered.Connect("unanswered.test", peer.Port());
    EXPECT_EQ(CodeOf(two.Connect("two-addresses.test", peer.Port())), 0);
    EXPECT_EQ(CodeOf(plain.Connect("127.0.0.1", peer.Port())), 0);
    EXPECT_TRUE(two.IsConnected() && plain.IsConnected());
    EXPECT_FALSE(waiting.IsDone());
    doesNameServerAnswer = true;
    doesNameServerAnswer.notify_all();
    EXPECT_EQ(CodeOf(waiting), 11002);
}

TEST(Tcp, LookUpsOfANameAreSharedForAWhile) {
    engine::clock.TakeInHand();
    doesNameServerAnswer = false;
    unanswered = 0;
    std::vector<Task<std::vector<std::string>>> lookUps;
    for (const double pause : {0, 4, 4, 4}) {
        engine::clock.Advance(pause);
        lookUps.push_back(LookUpHost("unanswered.test"));
        Finish(LookUpHost("127.0.0.1"));    // so that the look-up before it has begun
    }
    doesNameServerAnswer = true;
    doesNameServerAnswer.notify_all();
    for (const auto& lookUp : lookUps) EXPECT_EQ(CodeOf(lookUp), 11002);
    EXPECT_EQ(unanswered, 2);
    engine::clock.Release();
}

TEST(Tcp, ALookUpFailsWhereTheSystemHasNoMoreThreads) {
    Finish(LookUpHost("localhost"));    // starts the thread that all look-ups share
    isThreadRefused = true;
    EXPECT_EQ(CodeOf(LookUpHost("localhost")), 11002);
    EXPECT_EQ(CodeOf(LookUpHost("localhost")), 0);
}

TEST(Tcp, LooksUpHosts) {
    EXPECT_THAT(Finish(LookUpHost("localhost")).Result(), Contains(AnyOf("127.0.0.1", "::1")));
    EXPECT_EQ(CodeOf(LookUpHost(tests::UnknownHost)), 11001);
}

TEST(Reachability, LoopbackCountsWhenAskedTo) {
    CountLoopbackAsNetwork(true);
    EXPECT_EQ(GetReachability(), Reachability::LocalNetwork);
    CountLoopbackAsNetwork(false);
    SetReachability(Reachability::Carrier);
    EXPECT_EQ(GetReachability(), Reachability::Carrier);
    SetReachability({});
}

}    // namespace
