/*
 * Runs each web socket on a thread of its own, with its own libwebsockets context. The library's
 * callbacks reach Handle on that thread, which keeps the state and tells the owner's events. Send
 * and Close only leave their wishes under the mutex and wake the thread; it then asks for a
 * writable callback, in which WriteNext sends one message or the close. No event is told with the
 * mutex held, so a handler may call Send or Close.
 */
#include "engine/net/web_socket.h"

#include <libwebsockets.h>

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/event.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"
#include "engine/net/http.h"

namespace engine {

// 64 MiB, or 67,108,864 bytes, for a whole message with all its fragments.
constexpr std::size_t LargestMessage = 64 << 20;
// By the protocol, 1005 stands for a close frame without a code and 1006 for an end without a
// close frame.
constexpr std::uint16_t WithoutStatus = 1005, Abnormal = 1006;

struct WebSocket::Connection {
    struct Outgoing {
        Bytes bytes;    // behind room for the frame's head
        bool isBinary;
    };

    void Run(const std::string& address, const std::string& protocols, const std::string& certificates);
    bool Connect(const std::string& address, const std::string& protocols);
    int Handle(lws_callback_reasons reason, const void* bytes, std::size_t size);
    int Receive(const std::uint8_t* bytes, std::size_t size);
    int WriteNext();
    void Fail();
    void End();

    // Runs a handler on the connection's thread. Exceptions stop here, as they must not pass
    // through the library's C code. Once the owner is gone nothing is told.
    template <class Event, class... Arguments> void Tell(const Event& event, const Arguments&... arguments) const {
        if (isDropped || !event) return;
        try {
            event(arguments...);
        } catch (...) { ReportException(); }
    }

    // Wakes the connection's thread.
    void Wake() {
        std::lock_guard lock(mutex);
        if (context) lws_cancel_service(context);
    }

    Events events;
    std::thread thread;
    std::atomic<State> state = State::Connecting;
    std::atomic<bool> isDropped = false;    // by its owner

    std::mutex mutex;    // for these
    lws_context* context = nullptr;
    std::deque<Outgoing> outgoing;
    bool isClosing = false;
    std::uint16_t closeCode = 0;
    std::string closeReason;

    // For the connection's thread.
    lws* socket = nullptr;
    Bytes incoming;
    std::uint16_t endCode = Abnormal;
    std::string endReason;
    bool wasClean = false;
};

void WebSocket::Connection::Run(const std::string& address, const std::string& protocols,
                                const std::string& certificates) {
    const auto handle = [](lws* socket, lws_callback_reasons reason, void*, void* bytes, std::size_t size) {
        // The context's user pointer leads back to the connection, as the callback itself has no
        // captures.
        auto* self = socket ? static_cast<Connection*>(lws_context_user(lws_get_context(socket))) : nullptr;
        return self ? self->Handle(reason, bytes, size) : 0;
    };
    const lws_protocols handlers[] = {{"messages", handle, 0, 65536, 0, nullptr, 0}, {}};
    lws_set_log_level(0, nullptr);
    lws_context_creation_info info{};
    info.port = CONTEXT_PORT_NO_LISTEN;
    info.protocols = handlers;
    info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
    info.client_ssl_ca_filepath = certificates.empty() ? nullptr : certificates.c_str();
    info.fd_limit_per_thread = 16;
    info.user = this;
    lws_context* const made = lws_create_context(&info);
    {
        std::lock_guard lock(mutex);
        context = made;
    }
    // Without a context Fail sets the state to Closed, so the loop below ends before it would use
    // the null pointer.
    if (!made || !Connect(address, protocols)) Fail();
    while (!isDropped && state != State::Closed && lws_service(made, 0) >= 0) {}
    {
        std::lock_guard lock(mutex);
        // Cleared under the mutex before the context is destroyed, so that Wake can't use it any
        // more.
        context = nullptr;
    }
    if (made) lws_context_destroy(made);
    End();
}

bool WebSocket::Connection::Connect(const std::string& address, const std::string& protocols) {
    const auto uri = Uri::Parse(address);
    if (!uri || (uri->scheme != "ws" && uri->scheme != "wss")) return false;
    const bool isSecure = uri->scheme == "wss";
    const std::string path = (uri->path.empty() ? "/" : uri->path) + (uri->query.empty() ? "" : "?" + uri->query);
    lws_client_connect_info info{};
    info.context = context;
    info.address = info.host = uri->host.c_str();
    info.port = uri->port > 0 ? uri->port : isSecure ? 443 : 80;
    info.path = path.c_str();
    info.protocol = protocols.empty() ? nullptr : protocols.c_str();
    info.local_protocol_name = "messages";
    info.ssl_connection = isSecure ? LCCSCF_USE_SSL : 0;
    info.pwsi = &socket;
    lws_client_connect_via_info(&info);
    return true;    // a failure has told so
}

// Anything but 0 ends the connection.
int WebSocket::Connection::Handle(lws_callback_reasons reason, const void* bytes, std::size_t size) {
    const auto* data = static_cast<const std::uint8_t*>(bytes);
    switch (reason) {
        case LWS_CALLBACK_CLIENT_ESTABLISHED:
            state = State::Open;
            Tell(events.opened);
            [[fallthrough]];
        case LWS_CALLBACK_EVENT_WAIT_CANCELLED:
            // Asks for a writable callback after opening, for messages queued while connecting,
            // and after each Wake. A Wake during connecting needs nothing here, as the opening
            // comes through this line later.
            if (socket && state != State::Connecting) lws_callback_on_writable(socket);
            return 0;
        case LWS_CALLBACK_CLIENT_RECEIVE: return Receive(data, size);
        case LWS_CALLBACK_CLIENT_WRITEABLE: return WriteNext();
        case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
            state = State::Closing;
            wasClean = true;
            // The code comes first, high byte first: 0x03 0xE8 gives 3 * 256 + 232 = 1000. The
            // rest is the reason.
            endCode = size < 2 ? WithoutStatus : static_cast<std::uint16_t>(data[0] << 8 | data[1]);
            if (size > 2) endReason = RepairUtf8({reinterpret_cast<const char*>(data) + 2, size - 2});
            return 0;
        case LWS_CALLBACK_CLIENT_CONNECTION_ERROR: Fail(); return 0;
        case LWS_CALLBACK_CLIENT_CLOSED: End(); return 0;
        default: return 0;
    }
}

int WebSocket::Connection::Receive(const std::uint8_t* bytes, std::size_t size) {
    // Checked before the bytes are stored. A message of exactly the limit passes; one byte more
    // ends the connection.
    if (incoming.size() + size > LargestMessage) return -1;
    incoming.insert(incoming.end(), bytes, bytes + size);
    if (lws_is_final_fragment(socket))
        Tell(events.received, std::exchange(incoming, {}), lws_frame_is_binary(socket) != 0);
    return 0;
}

int WebSocket::Connection::WriteNext() {
    std::unique_lock lock(mutex);
    // The close waits until the queue is empty, so messages sent before Close go out first.
    if (outgoing.empty()) {
        if (!isClosing) return 0;
        wasClean = true;
        endCode = closeCode;
        endReason = closeReason;
        lws_close_reason(socket, static_cast<lws_close_status>(closeCode),
                         reinterpret_cast<std::uint8_t*>(closeReason.data()), closeReason.size());
        return -1;
    }
    Outgoing message = std::move(outgoing.front());
    outgoing.pop_front();
    // Unlocked before writing, so that Send on another thread needn't wait for the library.
    lock.unlock();
    const std::size_t size = message.bytes.size() - LWS_PRE;
    const auto kind = message.isBinary ? LWS_WRITE_BINARY : LWS_WRITE_TEXT;
    if (lws_write(socket, message.bytes.data() + LWS_PRE, size, kind) < 0) return -1;
    // One message for each callback; the next is asked for here. The last callback finds the queue
    // empty and asks no more.
    lws_callback_on_writable(socket);
    return 0;
}

void WebSocket::Connection::Fail() {
    if (state == State::Closed) return;
    Tell(events.failed);
    End();
}

// Called from Handle, from Fail and at the end of Run. The exchange lets only the first call tell
// `closed`.
void WebSocket::Connection::End() {
    if (state.exchange(State::Closed) != State::Closed) Tell(events.closed, endCode, endReason, wasClean);
}

WebSocket::WebSocket(const std::string& address, const std::vector<std::string>& protocols, Events events)
    : _connection(std::make_shared<Connection>()) {
    _connection->events = std::move(events);
    _connection->thread = std::thread([connection = _connection, address, protocols = Join(protocols, ","),
                                       certificates = TrustedCertificates()] {
        connection->Run(address, protocols, certificates);
    });
}

WebSocket::~WebSocket() {
    // Set before Wake, so that the woken thread sees it and leaves its loop. Messages still queued
    // may not go out.
    _connection->isDropped = true;
    _connection->Wake();
    std::thread& thread = _connection->thread;
    if (thread.get_id() == std::this_thread::get_id()) thread.detach();    // from inside an event
    else thread.join();
}

void WebSocket::Send(Bytes message, bool isBinary) {
    // The library writes the frame's head into the bytes in front of the payload, so WriteNext
    // passes it a pointer behind this room.
    message.insert(message.begin(), LWS_PRE, 0);
    {
        std::lock_guard lock(_connection->mutex);
        if (_connection->isClosing) return;
        _connection->outgoing.push_back({std::move(message), isBinary});
    }
    _connection->Wake();
}

void WebSocket::Close(std::uint16_t code, const std::string& reason) {
    constexpr std::size_t longestReason = 123;    // in bytes, by the protocol
    {
        std::lock_guard lock(_connection->mutex);
        if (std::exchange(_connection->isClosing, true)) return;
        _connection->closeCode = code;
        _connection->closeReason = RepairUtf8(reason.substr(0, longestReason));
    }
    State open = State::Open;
    // Changes only Open. A plain store could overwrite Closed, and End would tell `closed` again.
    // While still connecting the state stays, and the close goes out after the opening.
    _connection->state.compare_exchange_strong(open, State::Closing);
    _connection->Wake();
}

WebSocket::State WebSocket::GetState() const { return _connection->state; }

}  // namespace engine
