/*
 * Runs the web socket transport in byte and string mode over a socket from a test factory. States
 * and messages go into one list, so their order relative to each other is checked too. The
 * dispatcher's queue is worked off by hand while the test waits.
 */
#include "core_runtime/dispatch/ManualThreadDispatcher.h"
#include "core_runtime/websocket/WebSocketClientWrapperNoOp.h"
#include "server_link/transport/TransportWebSocket.h"
#include "tests/support/wait.h"

using namespace Tessaro;

TEST(TransportWebSocket, CarriesBytesUntilEitherSideEnds) {
    const auto dispatcher = std::make_shared<Vantor::Core::Util::ManualThreadDispatcher>(true);
    std::vector<std::string> happened;
    const auto until = [&](std::size_t count) {
        return tests::WaitUntil([&] { return happened.size() == count; }, [&] { dispatcher->ProcessQueue(); });
    };
    for (const WebSocketMode mode : {WebSocketMode::Byte, WebSocketMode::String}) {
        happened.clear();
        TransportWebSocket transport(std::make_shared<Vantor::Core::WebSocket::WebSocketTestFactory>(), dispatcher,
                                     mode);
        const auto onState = transport.StateChanged.Subscribe(
            [&](const auto& args) { happened.push_back(engine::EnumName(args.State)); });
        const auto onMessage = transport.MessageReceived.Subscribe(
            [&](const auto& args) { happened.push_back(engine::ToText(args.Bytes)); });
        EXPECT_TRUE(transport.Connect({"localhost", 80, "ws", "/game"}));
        EXPECT_FALSE(transport.Connect({"localhost", 80, "ws", "/game"}));
        ASSERT_TRUE(until(2));
        transport.Send(engine::ToBytes("hello"));
        transport.Disconnect();
        transport.Send(engine::ToBytes("lost"));
        // The test socket sends "hello" back, and it must be in the list before "Disconnecting".
        // "lost" was sent after Disconnect and leaves no trace.
        EXPECT_EQ(happened,
                  (std::vector<std::string>{"Connecting", "Connected", "hello", "Disconnecting", "Disconnected"}));

        happened.clear();
        // The same transport can be connected again after a Disconnect. This time Dispose has to
        // close the open connection and still report it.
        transport.Connect({"localhost", 80, "ws", "/game"});
        ASSERT_TRUE(until(2));
        transport.Dispose();
        EXPECT_EQ(happened.back(), "Disconnected");
    }
}
