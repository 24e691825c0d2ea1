#include <gmock/gmock.h>

#include "core_runtime/websocket/WebSocketClientWrapperNoOp.h"
#include "engine/async/task.h"
#include "tests/support/wait.h"

namespace Vantor::Core::WebSocket {

TEST(WebSocket, TheLoopAnswersWhatItGets) {
    const auto socket = WebSocketTestFactory().New();
    std::vector<std::string> events;
    std::atomic<bool> isOpen = false;
    const auto onOpen = socket->OnOpen.Subscribe([&] { isOpen = true; });
    const auto onError = socket->OnError.Subscribe([&] { events.push_back("error"); });
    const auto onMessage = socket->OnMessage.Subscribe(
        [&](const WebSocketMessageEventArgs& args) { events.push_back(args.Data.ToString()); });
    const auto onClose = socket->OnClose.Subscribe([&](auto&) { events.push_back("closed"); });
    EXPECT_EQ(socket->ReadyState(), ReadyState::Closed);
    socket->Connect("wss://x/", {});
    EXPECT_EQ(socket->ReadyState(), ReadyState::Open);
    EXPECT_TRUE(tests::WaitUntil([&] { return isOpen.load(); }));
    socket->Send("hello");
    socket->Send("error");
    socket->Send(engine::ToBytes("bytes"));
    socket->Close(1000, "");
    EXPECT_EQ(socket->ReadyState(), ReadyState::Closed);
    EXPECT_THAT(events, testing::ElementsAre("Either(Left(hello))", "error", "Either(Left(bytes))", "closed"));
}

}  // namespace Vantor::Core::WebSocket
