/*
 * Drives the WebSocket clients against a small server at the far end of a real connection, through
 * the plugin bridge with hand-written JSON, and through a loop that answers by itself. In most
 * tests a socket's events land as short lines in a locked log; the test waits for a number of
 * lines and then compares them in order. The server runs inside the peer's callback: its
 * constructor answers the upgrade, after which it reads and writes single frames. Events can come
 * from other threads, so a test that talks to a peer waits before it looks.
 */
#include <gmock/gmock.h>

#include <deque>

#include "core_runtime/websocket/OrvikDependencyCoreWebSocket.h"
#include "core_runtime/websocket/WebSocketClientWrapperNoOp.h"
#include "core_runtime/websocket/WebSocketNativePlugin.h"
#include "engine/async/task.h"
#include "engine/net/http.h"
#include "engine/scene/scenes.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

namespace Vantor::Core::WebSocket {
namespace {

using testing::ElementsAre;

// Filled by other threads.
class Log {
public:
    void Add(std::string line) {
        std::lock_guard lock(_mutex);
        _lines.push_back(std::move(line));
    }
    // Hands out a copy, so that a test can compare the lines without the lock while other threads
    // go on adding.
    std::vector<std::string> Seen() const {
        std::lock_guard lock(_mutex);
        return _lines;
    }
    // Takes the lock anew for each look, so writers aren't held up by the wait. True means at
    // least count lines; whether there are more shows only in Seen().
    bool WaitFor(std::size_t count) const {
        return tests::WaitUntil([&] { return Seen().size() >= count; });
    }

private:
    mutable std::mutex _mutex;
    std::vector<std::string> _lines;
};

// Turns each event into one line. The callbacks hold this, so an Events must stay where it was
// built.
class Events : public Log {
public:
    explicit Events(WebSocketBase& socket)
        : _onOpen(socket.OnOpen.Subscribe([this] { Add("open"); }))
        , _onError(socket.OnError.Subscribe([this] { Add("error"); }))
        , _onMessage(socket.OnMessage.Subscribe([this](const auto& args) {
            Add(args.Data.Match([](const std::string& text) { return text; },
                                [](const engine::Bytes& bytes) { return "bytes " + engine::ToBase64(bytes); }));
        }))
        , _onClose(socket.OnClose.Subscribe([this](const auto& args) {
            // An empty reason leaves two blanks in a row, as in "1006  broken".
            Add(std::to_string(args.Code) + " " + args.Reason + (args.WasClean ? " clean" : " broken"));
        })) {}

private:
    // As members of the derived class they are destroyed before the lines and the mutex of Log, to
    // which their callbacks write.
    const engine::Subscription _onOpen, _onError, _onMessage, _onClose;
};

// The server's side of the protocol, for short messages.
class Server {
public:
    // Does the opening handshake. The answer always picks "chat", so the clients that are meant to
    // connect have it among their offers.
    explicit Server(tests::PeerConnection& connection) : _connection(connection) {
        request = connection.ReadRequest();
        if (request.empty()) return;    // the client refused the certificate, or has gone
        // 19 is the length of "Sec-WebSocket-Key: ", so key is where the value starts; it ends
        // before the next \r.
        const std::size_t key = request.find("Sec-WebSocket-Key: ") + 19;
        // The protocol wants this fixed text behind the key, then the SHA-1 of both in Base64; a
        // client compares the result with its own.
        const std::string accepted =
            request.substr(key, request.find("\r", key) - key) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
        connection.Answer("101 Switching Protocols", "",
                          "Upgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Protocol: chat\r\n"
                          "Sec-WebSocket-Accept: " +
                              engine::ToBase64(engine::Sha1Bytes(accepted)) + "\r\n");
    }

    // Collects bytes until a whole frame is there: two of head, four of mask, then the text. One
    // read may bring less or more than a frame, and what is over stays for the next call. A line
    // that ends amid a frame gives "" as well.
    std::string Read() {    // a message: its kind, a blank and the text; "" at the end
        // The size is tested first because Length() looks at the second byte.
        while (_left.size() < 6 || _left.size() < 6 + Length()) {
            const std::string more = _connection.Read();
            if (more.empty()) return "";
            _left += more;
        }
        // The low four bits are the kind: 1 for text, 2 for bytes, 8 for a close. The final bit is
        // dropped, so 0x81 gives "1 ".
        std::string text = std::to_string(_left[0] & 15) + " ";
        // A client masks what it sends: byte i is XORed with mask byte i % 4, and the mask starts
        // at index 2. The fifth byte, i = 4, uses _left[2] again.
        for (std::size_t i = 0; i < Length(); ++i) text += static_cast<char>(_left[6 + i] ^ _left[2 + i % 4]);
        _left.erase(0, 6 + Length());
        return text;
    }
    // Servers send without a mask. The head is the kind plus 0x80 for a final frame, and the
    // length has one byte, so the text must stay below 126 bytes.
    void Write(int head, const std::string& text) {
        _connection.Write(std::string{static_cast<char>(head), static_cast<char>(text.size())} + text);
    }

    std::string request;

private:
    // The upper bit says that a mask follows. 126 and 127 would announce a longer length field,
    // which isn't read here.
    std::size_t Length() const { return _left[1] & 127; }

    tests::PeerConnection& _connection;
    std::string _left;
};

// The first connection is closed by the client, the second by the server; both go to the same
// peer.
TEST(WebSocket, CarriesMessagesBothWaysUntilEitherSideCloses) {
    setenv("http_proxy", "127.0.0.1:9", true);    // not used for connections to this machine
    const tests::Certificate certificate("localhost");
    Log heard;
    tests::Peer peer(
        [&](tests::PeerConnection& connection) {
            Server server(connection);
            heard.Add(server.request.substr(0, server.request.find(" HTTP")));
            for (std::string text; !(text = server.Read()).empty();) {
                heard.Add(text);
                // The payload of a close starts with its code, high byte first: 0x0F 0xA0 is 15 *
                // 256 + 160 = 4000. The reason follows.
                if (text == "1 bye") return server.Write(0x88, "\x0F\xA0over"), connection.WaitForEnd();
                // Sends the client's own code and reason back, without the "8 " that Read put
                // before them.
                if (text[0] == '8') return server.Write(0x88, text.substr(2));
                // The bare kind without 0x80 opens a message; 0x80 with kind 0 continues and ends
                // it. The client has to report one message "parts", of the kind it sent.
                server.Write(text[0] - '0', "par");    // in two pieces
                server.Write(0x80, "ts");
            }
        },
        &certificate);
    engine::TrustCertificates(certificate.File());
    Orvik::Builder builder({});
    builder.Register<OrvikDependencyCoreWebSocket>();
    const auto factory = builder.Build(true)->Get<WebSocketFactoryBase>();
    // Cuts "https" off the peer's address, so that "wss" can take its place.
    const std::string address = "wss" + peer.Address("/room?id=5").substr(5);

    const auto socket = factory->New();
    EXPECT_EQ(socket->ReadyState(), ReadyState::Closed);
    const Events events(*socket);
    socket->Connect(address, {"talk", "chat"});
    // Nothing waits for the open event here, yet the server must hear both messages, in this
    // order.
    socket->Send("early");
    socket->Send(engine::Bytes{1, 2, 3});
    // The open event and one answer for each of the two messages.
    ASSERT_TRUE(events.WaitFor(3));
    EXPECT_EQ(socket->ReadyState(), ReadyState::Open);
    socket->Close(4001, "enough");
    ASSERT_TRUE(events.WaitFor(4));
    EXPECT_EQ(socket->ReadyState(), ReadyState::Closed);
    // The server answers bytes with "parts" too, and cGFydHM= is that word in Base64.
    EXPECT_THAT(events.Seen(), ElementsAre("open", "parts", "bytes cGFydHM=", "4001 enough clean"));
    ASSERT_TRUE(heard.WaitFor(4));
    // 0x0F 0xA1 is 4001. The literal is split before "enough", since its e would otherwise count
    // as another hex digit of \xA1.
    EXPECT_THAT(heard.Seen(), ElementsAre("GET /room?id=5", "1 early", "2 \1\2\3",
                                          "8 \x0F\xA1"
                                          "enough"));

    const auto other = factory->New();
    const Events otherEvents(*other);
    other->Connect(address, {"chat"});
    other->Send("bye");
    ASSERT_TRUE(otherEvents.WaitFor(2));
    EXPECT_THAT(otherEvents.Seen(), ElementsAre("open", "4000 over clean"));
    engine::TrustCertificates("");
    // The environment belongs to the whole process, so the proxy set at the top would reach later
    // tests.
    tests::LeaveProxiesOut();
}

TEST(WebSocket, CutsALongReasonBetweenTwoCharacters) {
    Log heard;
    tests::Peer peer([&](tests::PeerConnection& connection) { heard.Add(Server(connection).Read()); });
    const auto socket = WebSocketFactory().New();
    socket->Connect("ws" + peer.Address().substr(4), {"chat"});
    // A close frame holds 125 bytes at most, two of them for the code, which leaves 123. With the
    // two bytes of "ş" the reason has 124; a cut at 123 would leave half a character, so the whole
    // one has to go.
    const std::string fitting(122, 'x');
    socket->Close(4001, fitting + "ş");
    ASSERT_TRUE(heard.WaitFor(1));
    EXPECT_THAT(heard.Seen(), ElementsAre("8 \x0F\xA1" + fitting));
}

TEST(WebSocket, TellsWhenAConnectionFails) {
    const tests::Certificate certificate("localhost");
    tests::Peer untrusted([](tests::PeerConnection& connection) { Server{connection}; }, &certificate);
    tests::Peer refusing(
        [](tests::PeerConnection& connection) { connection.ReadRequest(), connection.Answer("403 No"); });
    // Goes away right after the handshake, without a close frame.
    tests::Peer leaving([](tests::PeerConnection& connection) { Server{connection}; });
    // In turn: a certificate nobody trusts, a refused upgrade, a port without a listener, a scheme
    // that isn't a WebSocket's, and no address at all.
    const std::string failed[] = {"wss" + untrusted.Address().substr(5), "ws" + refusing.Address().substr(4),
                                  "ws://localhost:" + std::to_string(tests::FreePort()) + "/", "http://localhost/",
                                  "nonsense"};
    for (const std::string& address : failed) {
        const auto socket = WebSocketFactory().New();
        const Events events(*socket);
        socket->Connect(address, {});
        ASSERT_TRUE(events.WaitFor(2)) << address;
        // 1006 is the protocol's code for an end without a close frame. The error has to come
        // before the close.
        EXPECT_THAT(events.Seen(), ElementsAre("error", "1006  broken")) << address;
    }
    const auto socket = WebSocketFactory().New();
    const Events events(*socket);
    socket->Connect("ws" + leaving.Address().substr(4), {"chat"});
    ASSERT_TRUE(events.WaitFor(2));
    // Once a connection was open, its loss is told by the close alone, without an error.
    EXPECT_THAT(events.Seen(), ElementsAre("open", "1006  broken"));
}

TEST(WebSocket, CanEndInsideItsOwnEventsAndWhileItConnects) {
    tests::Peer peer([](tests::PeerConnection& connection) { Server(connection).Read(); });
    const std::string address = "ws" + peer.Address().substr(4);
    auto socket = WebSocketFactory().New();
    std::atomic<bool> isOver = false;
    // Dispose runs within the very event it ends, so it must not wait for that event to finish.
    // isOver is set after it returns, and a deadlock would show as a failed wait.
    const auto onOpen = socket->OnOpen.Subscribe([&] { socket->Dispose(), isOver = true; });
    socket->Connect(address, {"chat"});
    EXPECT_TRUE(tests::WaitUntil([&] { return isOver.load(); }));
    EXPECT_EQ(socket->ReadyState(), ReadyState::Closed);
    // The test keeps each socket just until the end of the statement, so it is let go while the
    // connection may still be in the making.
    for (int i = 0; i < 10; ++i) WebSocketFactory().New()->Connect(address, {});
}

TEST(WebSocket, SecureConnectionsSideBySideEachCheckTheirServer) {
    const tests::Certificate certificate("localhost");
    tests::Peer peer([](tests::PeerConnection& connection) { Server(connection).Read(); }, &certificate);
    engine::TrustCertificates(certificate.File());
    // A deque grows without moving its elements, which Events needs. It is declared before the
    // sockets and so outlives them.
    std::deque<Events> events;
    std::vector<std::shared_ptr<WebSocketBase>> sockets;
    for (const std::string host : {"localhost", "127.0.0.1", "localhost"}) {    // the earlier ones stay open
        events.emplace_back(*sockets.emplace_back(WebSocketFactory().New()));
        sockets.back()->Connect("wss" + peer.Address("/", host).substr(5), {"chat"});
        ASSERT_TRUE(events.back().WaitFor(1));
        // Looks at the first line alone, as a failed socket may have added its close by now.
        EXPECT_EQ(events.back().Seen().front(), host == "localhost" ? "open" : "error");
    }
    engine::TrustCertificates("");
    for (const auto& socket : sockets) socket->Dispose();    // waits for an event under way
}

TEST(WebSocket, AHostsConnectionSpeaksThroughThePluginBridge) {
    const auto socket = std::make_shared<WebSocketNativePlugin>();
    const Events events(*socket);
    socket->Connect("wss://x/", {});
    const std::string id = *socket->Reference();
    const auto bridge = PlatformUtil::PluginCallbackBridge::Instance();
    // Wraps the data as the bridge expects it, with the id that leads to this socket.
    const auto answer = [&](const std::string& data) {
        bridge->InvokeCallback(R"({"callbackId":")" + id + R"(","data":)" + data + "}");
    };
    answer(R"({"eventType":1})");
    answer(R"({"eventType":2,"type":"string","data":"hello"})");
    answer(R"({"eventType":2,"type":"byte[]","data":"AQID"})");
    // None of these may leave a line or end the socket: an unknown type, bad Base64, a code beyond
    // 16 bits, an unknown event, and a number where an object belongs.
    for (const char* broken :
         {R"({"eventType":2,"type":"number","data":"1"})", R"({"eventType":2,"type":"byte[]","data":"?"})",
          R"({"eventType":3,"code":70000,"reason":"","wasClean":true})", R"({"eventType":9})", "5"})
        answer(broken);
    answer(R"({"eventType":4})");
    answer(R"({"eventType":3,"code":1006,"reason":"gone","wasClean":false})");
    socket->Dispose();
    // After Dispose the same id must lead nowhere: "open" stands in the log once.
    answer(R"({"eventType":1})");
    EXPECT_THAT(events.Seen(), ElementsAre("open", "hello", "bytes AQID", "error", "1006 gone broken"));
    engine::scenes.Clear();
}

TEST(WebSocket, TheLoopAnswersWhatItGets) {
    const auto socket = WebSocketTestFactory().New();
    // No lock guards this list, so it relies on these events being raised within the calls below;
    // the open event sets an atomic instead.
    std::vector<std::string> events;
    std::atomic<bool> isOpen = false;
    const auto onOpen = socket->OnOpen.Subscribe([&] { isOpen = true; });
    const auto onError = socket->OnError.Subscribe([&] { events.push_back("error"); });
    const auto onMessage = socket->OnMessage.Subscribe(
        [&](const WebSocketMessageEventArgs& args) { events.push_back(args.Data.ToString()); });
    const auto onClose = socket->OnClose.Subscribe([&](auto&) { events.push_back("closed"); });
    EXPECT_EQ(socket->ReadyState(), ReadyState::Closed);
    socket->Connect("wss://x/", {});
    // The state is open as soon as Connect returns, while the event may come later.
    EXPECT_EQ(socket->ReadyState(), ReadyState::Open);
    EXPECT_TRUE(tests::WaitUntil([&] { return isOpen.load(); }));
    socket->Send("hello");
    socket->Send("error");
    socket->Send(engine::ToBytes("bytes"));
    socket->Close(1000, "");
    EXPECT_EQ(socket->ReadyState(), ReadyState::Closed);
    // Text comes back as it was sent, except "error", which raises that event. Bytes come back as
    // text, on the left side of the Either.
    EXPECT_THAT(events, testing::ElementsAre("Either(Left(hello))", "error", "Either(Left(bytes))", "closed"));
}

}    // namespace
}    // namespace Vantor::Core::WebSocket
