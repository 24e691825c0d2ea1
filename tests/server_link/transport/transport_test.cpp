/*
 * Tests how connections are opened, lost, retried and closed, mostly over real sockets on the
 * local machine. The TCP tests record the states a transport reports and compare them with what a
 * peer, or the lack of one, should cause. The server list is tested without a network. The
 * reconnect test drives a client with the engine's clock held by hand, so that waits of several
 * seconds are counted in frames.
 */
#include <future>

#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "server_link/transport/TessaroTransportClient.h"
#include "server_link/transport/TransportTcp.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

using namespace Tessaro;
using Vantor::Core::Net::TransportReadResult;
using Vantor::Core::Util::ErrorInfo;
using Vantor::Core::Util::Result;

namespace {

// A transport whose Connect fails at once, with a finished task that carries a socket error. Its
// Read and Write exist to satisfy the interface and move no bytes.
struct UnreachableNetwork : Net::TransportBase {
    bool Connected() const override { return false; }
    bool IsDisposed() const override { return false; }
    engine::Task<Result<>> Connect(const std::string&, int) override {
        const auto error = std::make_exception_ptr(engine::SocketError(10051, "NetworkUnreachable", "no way"));
        return engine::Task<Result<>>::From(
            Result<>::Error(std::make_shared<ErrorInfo<>>("", /*innerError=*/nullptr, error)));
    }
    engine::Task<TransportReadResult> Read(std::shared_ptr<engine::Bytes>, std::size_t, std::size_t) override {
        return engine::Task<TransportReadResult>::From(TransportReadResult(0));
    }
    engine::Task<Result<>> Write(std::span<const std::uint8_t>) override { return engine::Task<Result<>>::From({}); }
    void Dispose() override {}
};

struct UnreachableNetworks : Net::TransportFactoryBase {
    // Counts the transports asked for, which tells the test how often this route was tried.
    int Made = 0;
    std::unique_ptr<Net::TransportBase> CreateTransport() override {
        ++Made;
        return std::make_unique<UnreachableNetwork>();
    }
};

}    // namespace

TEST(TransportTcp, TriesIpv6OnceForEachConnection) {
    using States = std::vector<std::string>;
    const auto networks = std::make_shared<UnreachableNetworks>();
    TransportTcp transport(64, networks, /*sumoLogicService=*/nullptr);
    States states;
    const auto subscription =
        transport.StateChanged.Subscribe([&](const auto& args) { states.push_back(engine::EnumName(args.State)); });
    std::optional<tests::Peer> peer;    // without IPv6 there is nobody to reach
    if (tests::HasIpv6())
        peer.emplace([](auto& connection) { connection.WaitForEnd(); }, /*certificate=*/nullptr, "::1");
    // A failed round stands between two good ones, to show that a failure doesn't spoil the next
    // connection. The factory's transport cannot connect, so "Connected" has to come from another
    // route inside TransportTcp.
    for (const bool isThere : {true, false, true}) {
        const int port = isThere && peer ? peer->Port() : tests::FreePort();
        const States expected{"Connecting", isThere && peer ? "Connected" : "Disconnected"};
        states.clear();
        EXPECT_TRUE(transport.Connect({"::1", port, "http", ""}));
        // The transport is already connecting, so a second call is refused and must add no state
        // of its own.
        EXPECT_FALSE(transport.Connect({"::1", port, "http", ""}));
        tests::WaitUntil([&] { return states.size() == expected.size(); });
        EXPECT_EQ(states, expected);
        transport.Disconnect();
        // Disconnecting twice, or after a failed attempt, has to leave "Disconnected" as the last
        // state.
        transport.Disconnect();
        EXPECT_EQ(states.back(), "Disconnected");
    }
    // Three rounds make three transports: one per accepted Connect, and none for the refused ones.
    EXPECT_EQ(networks->Made, 3);
}

TEST(TransportTcp, CannotBeConnectedAgainWhileItIsDisposed) {
    TransportTcp transport(64, std::make_shared<UnreachableNetworks>(), /*sumoLogicService=*/nullptr);
    const ServerAddress address{"::1", tests::FreePort(), "http", ""};
    ASSERT_TRUE(transport.Connect(address));
    std::vector<bool> attempts;
    // The handler tries to connect from inside the notification that Dispose raises. The single
    // `false` expected below shows both that the notice came once and that the attempt was
    // refused.
    const auto subscription = transport.StateChanged.Subscribe([&](const auto& args) {
        if (args.State == ConnectionState::Disconnected) attempts.push_back(transport.Connect(address));
    });
    transport.Dispose();
    EXPECT_EQ(attempts, std::vector{false});
}

TEST(TransportTcp, WhatWasSentBeforeTheEndArrives) {
    // Sending and closing may overlap differently from run to run, so one good round would prove
    // little.
    for (int connection = 0; connection < 50; ++connection) {
        // Declared before the peer, and so destroyed after it, because the peer's handler sets it.
        std::promise<std::string> heard;
        const tests::Peer peer([&](tests::PeerConnection& line) {
            std::string all;
            // An empty read means that the other side has ended the connection.
            for (std::string more; !(more = line.Read()).empty();) all += more;
            heard.set_value(all);
        });
        TransportTcp transport(64, std::make_shared<Net::TcpTransportFactory>(), /*sumoLogicService=*/nullptr);
        transport.Connect({"127.0.0.1", peer.Port(), "http", ""});
        ASSERT_TRUE(tests::WaitUntil([&] { return transport.State() == ConnectionState::Connected; }));
        for (const std::string word : {"the ", "last ", "words"}) transport.Send(engine::ToBytes(word));
        // Follows the sends directly, without waiting for them to go out; the three words must
        // still arrive whole and in order.
        transport.Disconnect();
        ASSERT_EQ(heard.get_future().get(), "the last words");
    }
}

// Each sign-in begins with the server that was silent longest ago, but another port may lead to the same one.
TEST(AvailableServers, OtherHostsComeBeforeOtherPortsOfASilentOne) {
    std::vector<ServerAddress> silent;
    std::string order;
    for (int signIn = 0; signIn < 5; ++signIn) {
        AvailableServers servers;
        for (const char* host : {"a", "b"})
            for (const int port : {1, 2}) servers.Add(host, port, "http", "");
        // Replayed from the oldest silence to the newest, so the server that was silent last ends
        // up furthest back.
        for (const ServerAddress& server : silent) servers.PutLast(server);
        silent.push_back(*servers.Next());
        order += silent.back().Host + std::to_string(silent.back().Port) + " ";
    }
    // After a1 stays silent, b1 comes before the untried a2, because a2 shares its host. Once all
    // four have been silent, the turn returns to a1.
    EXPECT_EQ(order, "a1 b1 a2 b2 a1 ");
}

// For deployments where the client reconnects by itself.
TEST(TessaroTransportClient, WaitsLongerBeforeEachOwnReconnect) {
    // From here on engine time moves by StepFrame, so the waits take no real seconds and can be
    // measured exactly.
    engine::clock.TakeInHand();
    using enum ReconnectionStrategy;
    const struct {
        ReconnectionStrategy strategy;
        std::vector<double> waits;
    } cases[] = {{Constant, {0, 3, 3, 3}}, {Arithmetic, {0, 3, 6, 9}}, {Exponential, {0, 3, 6, 12}}};
    // The seconds before each of four reconnects. The first comes at once and the second after 3;
    // from there the wait stays the same, grows by 3 or doubles.
    for (const auto& [strategy, waits] : cases) {
        const auto dispatcher = std::make_shared<Vantor::Core::Util::MainThreadDispatcher>();
        TransportSettings settings;
        settings.ReconnectionStrategy = strategy;
        settings.MaxReconnectionAttempts = 4;
        TessaroTransportClient client(*dispatcher, settings, "ping", /*sumoLogicService=*/nullptr);
        std::vector<DisconnectReason> reasons;
        const auto subscription =
            client.Disconnected.Subscribe([&](const auto& args) { reasons.push_back(args.Reason); });
        AvailableServers servers;
        servers.Add("127.0.0.1", tests::FreePort(), "http", "");
        client.SetAvailableServers(servers);
        client.Connect();
        // Four reconnects make five disconnections, counting the first one. No wait follows the
        // last, so the loop leaves before measuring it.
        for (std::size_t attempt = 0; attempt <= waits.size(); ++attempt) {
            ASSERT_TRUE(tests::WaitUntil([&] { return reasons.size() == attempt + 1; }));
            if (attempt == waits.size()) break;
            double waited = 0;
            // The frame of zero seconds lets a reconnect that is already due begin, so that it
            // counts as a wait of 0. A wait of 3 then takes six steps of 0.5.
            for (engine::StepFrame(0); client.TransportState() == ConnectionState::Disconnected; waited += 0.5)
                engine::StepFrame(0.5);
            EXPECT_EQ(waited, waits[attempt]);
        }
        using enum DisconnectReason;
        EXPECT_EQ(reasons, (std::vector{ServerClose, ConnectingTimeout, ConnectingTimeout, ConnectingTimeout,
                                        MaxReconnectionAttempts}));
    }
    // The scenes and the clock are shared by the whole program, so later tests must not find them
    // changed.
    engine::scenes.Clear();
    engine::clock.Release();
}
