/*
 * Runs each web socket on a thread of its own with its own libwebsockets context, while the set-up
 * of TLS is shared by the process. Run makes the context, Connect adds a host with the TLS
 * settings for this address, and the library's callbacks then reach Handle on the same thread.
 * Send and Close only change the guarded members and wake that thread, which writes from
 * WriteNext. A thread whose event destroys its own WebSocket can't be joined there, so such
 * threads are joined in a chain, the last one at the process's end.
 */
#include "engine/net/web_socket/web_socket.h"

#include <libwebsockets.h>
#include <openssl/ssl.h>

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/event.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"
#include "engine/net/http.h"
#include "engine/net/reachability.h"

namespace engine {

constexpr std::size_t LargestMessage = 64 << 20;
constexpr std::uint16_t WithoutStatus = 1005, Abnormal = 1006;

namespace {

// What all connections share. Never freed.
class Library {
public:
    static Library& Get() {
        static Library& library = *new Library;
        // Made after the library object, and so destroyed before what that object's constructor
        // registered for the process's end.
        static const struct Closer {    // runs before TLS is cleaned up, as that was set up earlier
            ~Closer() {
                if (std::thread last = library.Leave({}); last.joinable()) last.join();
            }
        } closer;
        return library;
    }

    // For a connection's thread that destroys its own WebSocket, and so can't join itself: leaves its handle here, and
    // returns the one left before, which it joins. The end of the process joins the last.
    [[nodiscard]] std::thread Leave(std::thread thread) {
        // If threads A, B and C leave in this order, B gets A's handle and joins it, C joins B,
        // and Closer joins C. Waiting for the last one thus waits for all of them.
        std::lock_guard lock(_mutex);
        return std::exchange(_left, std::move(thread));
    }

private:
    // Sets TLS up only once: each time the library reserves new OpenSSL data slots for the whole process, and no longer
    // finds what it stored for open connections.
    Library() {
        lws_set_log_level(0, nullptr);
        lws_context_creation_info info{};
        info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT | LWS_SERVER_OPTION_EXPLICIT_VHOSTS;
        info.fd_limit_per_thread = 16;
        // The context is needed only for its side effect, the set-up of TLS, and can go at once.
        if (lws_context* const context = lws_create_context(&info)) lws_context_destroy(context);
    }

    std::mutex _mutex;
    std::thread _left;
};

// Trusts the certificates of that file, else the system's. None when they can't be read.
std::shared_ptr<SSL_CTX> MakeTls(const std::string& certificates) {
    const std::shared_ptr<SSL_CTX> tls(SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
    if (!tls) return nullptr;
    // The handshake fails if the server's certificate doesn't lead to a trusted one.
    SSL_CTX_set_verify(tls.get(), SSL_VERIFY_PEER, nullptr);
    SSL_CTX_set_mode(tls.get(), SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);    // the library copies what has to wait
    const bool isRead = certificates.empty() ? SSL_CTX_set_default_verify_paths(tls.get())
                                             : SSL_CTX_load_verify_file(tls.get(), certificates.c_str());
    return isRead ? tls : nullptr;
}

}    // namespace

struct WebSocket::Connection {
    struct Outgoing {
        Bytes bytes;    // with LWS_PRE bytes of room in front
        bool isBinary;
    };

    void Run(const std::string& address, const std::string& protocols, const std::string& certificates);
    bool Connect(const std::string& address, const std::string& protocols, const std::string& certificates);
    int Handle(lws_callback_reasons reason, const void* bytes, std::size_t size);
    int Receive(const std::uint8_t* bytes, std::size_t size);
    int WriteNext();
    void Fail();
    void End();

    // Runs on the connection's thread without the mutex, so a handler may call Send and Close or
    // destroy the WebSocket. Exceptions must not reach the library's C code.
    template <class Event, class... Arguments> void Tell(const Event& event, const Arguments&... arguments) const {
        if (isDropped || !event) return;
        try {
            event(arguments...);
        } catch (...) { ReportException(); }
    }

    void Wake() {
        std::lock_guard lock(mutex);
        if (context) lws_cancel_service(context);
    }

    Events events;
    std::thread thread;
    std::atomic<State> state = State::Connecting;
    std::atomic<bool> isDropped = false;    // by its owner

    std::mutex mutex;    // guards the members down to closeReason
    lws_context* context = nullptr;
    std::deque<Outgoing> outgoing;
    bool isClosing = false;
    std::uint16_t closeCode = 0;
    std::string closeReason;

    // For the connection's thread.
    std::thread leftBefore;
    // Stays empty for "ws" addresses.
    std::shared_ptr<SSL_CTX> tls;
    lws* socket = nullptr;
    Bytes incoming;
    std::uint16_t endCode = Abnormal;
    std::string endReason;
    bool wasClean = false;
};

void WebSocket::Connection::Run(const std::string& address, const std::string& protocols,
                                const std::string& certificates) {
    lws_context_creation_info info{};
    // No host is made with the context, as Connect makes one with its own settings. The option for
    // the global TLS set-up is left out, since Library has done that.
    info.options = LWS_SERVER_OPTION_EXPLICIT_VHOSTS;
    info.fd_limit_per_thread = 16;
    info.user = this;
    lws_context* const made = lws_create_context(&info);
    {
        std::lock_guard lock(mutex);
        context = made;
    }
    if (!made || !Connect(address, protocols, certificates)) Fail();
    // lws_service waits until there is something to do; Wake interrupts it. After a failed start
    // the state is Closed, so a null context isn't served.
    while (!isDropped && state != State::Closed && lws_service(made, 0) >= 0) {}
    {
        std::lock_guard lock(mutex);
        // From here on Wake does nothing, so no other thread touches the context while it is
        // destroyed.
        context = nullptr;
    }
    if (made) lws_context_destroy(made);
    // The host used this TLS context, so it is let go only after the library's context is
    // destroyed.
    tls.reset();
    End();
    // Comes after End, as the `closed` event may be the one that destroys the WebSocket and so
    // fills leftBefore.
    if (leftBefore.joinable()) leftBefore.join();
}

bool WebSocket::Connection::Connect(const std::string& address, const std::string& protocols,
                                    const std::string& certificates) {
    const auto uri = Uri::Parse(address);
    if (!uri || (uri->scheme != "ws" && uri->scheme != "wss")) return false;
    const bool isSecure = uri->scheme == "wss";
    if (isSecure && !(tls = MakeTls(certificates))) return false;

    const auto handle = [](lws* socket, lws_callback_reasons reason, void*, void* bytes, std::size_t size) {
        auto* self = socket ? static_cast<Connection*>(lws_context_user(lws_get_context(socket))) : nullptr;
        return self ? self->Handle(reason, bytes, size) : 0;
    };
    // Static, as the library keeps pointing to the table. All connections can share it, since the
    // callback finds its connection through the context.
    static const lws_protocols handlers[] = {{"messages", handle, 0, 65536, 0, nullptr, 0}, {}};
    lws_context_creation_info host{};
    host.port = CONTEXT_PORT_NO_LISTEN;
    host.protocols = handlers;
    host.options = isSecure ? LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT : 0;    // for a host it only means: with TLS
    host.provided_client_ssl_ctx = tls.get();
    if (IsLoopbackUrl(address)) host.http_proxy_address = "";    // else as the environment says

    const std::string path = (uri->path.empty() ? "/" : uri->path) + (uri->query.empty() ? "" : "?" + uri->query);
    lws_client_connect_info info{};
    info.context = context;
    // The host belongs to the context and goes with it. If it can't be made, Run calls Fail.
    info.vhost = lws_create_vhost(context, &host);
    if (!info.vhost) return false;
    info.address = info.host = uri->host.c_str();
    info.port = uri->port > 0 ? uri->port : isSecure ? 443 : 80;
    info.path = path.c_str();
    info.protocol = protocols.empty() ? nullptr : protocols.c_str();
    info.local_protocol_name = "messages";
    info.ssl_connection = isSecure ? LCCSCF_USE_SSL : 0;
    info.pwsi = &socket;
    lws_client_connect_via_info(&info);
    return true;    // if it failed, Handle was told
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
            // Uses the member, not the socket of the callback, as a wake-up isn't about one
            // connection. Before the opening there is nothing to write to.
            if (socket && state != State::Connecting) lws_callback_on_writable(socket);
            return 0;
        case LWS_CALLBACK_CLIENT_RECEIVE: return Receive(data, size);
        case LWS_CALLBACK_CLIENT_WRITEABLE: return WriteNext();
        case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
            state = State::Closing;
            wasClean = true;
            // Two bytes, high one first: 0x03 0xE9 gives 3 * 256 + 233 = 1001. A close without
            // them counts as 1005.
            endCode = size < 2 ? WithoutStatus : static_cast<std::uint16_t>(data[0] << 8 | data[1]);
            if (size > 2) endReason = RepairUtf8({reinterpret_cast<const char*>(data) + 2, size - 2});
            return 0;
        case LWS_CALLBACK_CLIENT_CONNECTION_ERROR: Fail(); return 0;
        case LWS_CALLBACK_CLIENT_CLOSED: End(); return 0;
        default: return 0;
    }
}

int WebSocket::Connection::Receive(const std::uint8_t* bytes, std::size_t size) {
    // The limit is for the sum of the fragments, so a peer can't pass it by splitting a message.
    // Returning -1 leaves endCode at 1006 if no close came before.
    if (incoming.size() + size > LargestMessage) return -1;
    incoming.insert(incoming.end(), bytes, bytes + size);
    if (lws_is_final_fragment(socket))
        Tell(events.received, std::exchange(incoming, {}), lws_frame_is_binary(socket) != 0);
    return 0;
}

int WebSocket::Connection::WriteNext() {
    std::unique_lock lock(mutex);
    // Close takes effect only here, once all queued messages are written. The code and reason then
    // serve both the peer and the `closed` event.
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
    lock.unlock();
    // Send put LWS_PRE bytes in front, so an empty message has size 0 here and is still sent.
    const std::size_t size = message.bytes.size() - LWS_PRE;
    const auto kind = message.isBinary ? LWS_WRITE_BINARY : LWS_WRITE_TEXT;
    if (lws_write(socket, message.bytes.data() + LWS_PRE, size, kind) < 0) return -1;
    lws_callback_on_writable(socket);
    return 0;
}

// The library may report a failure while Connect is still running. Connect then returns true, so
// Run doesn't call this again.
void WebSocket::Connection::Fail() {
    if (state == State::Closed) return;
    Tell(events.failed);
    End();
}

void WebSocket::Connection::End() {
    // The exchange makes the first caller the only one to tell `closed`.
    if (state.exchange(State::Closed) != State::Closed) Tell(events.closed, endCode, endReason, wasClean);
}

WebSocket::WebSocket(const std::string& address, const std::vector<std::string>& protocols, Events events)
    : _connection(std::make_shared<Connection>()) {
    // Before the thread starts, so that TLS is set up when the first connection needs it.
    Library::Get();
    _connection->events = std::move(events);
    _connection->thread =
        std::thread([connection = _connection, address, protocols = Join(protocols, ","),
                     certificates = TrustedCertificates()] { connection->Run(address, protocols, certificates); });
}

WebSocket::~WebSocket() {
    _connection->isDropped = true;
    _connection->Wake();
    std::thread& thread = _connection->thread;
    // Joining waits for an event that is still running, so none runs after the destructor. On its
    // own thread the join would wait for itself.
    if (thread.get_id() != std::this_thread::get_id()) thread.join();
    else _connection->leftBefore = Library::Get().Leave(std::move(thread));    // from inside an event
}

void WebSocket::Send(Bytes message, bool isBinary) {
    message.insert(message.begin(), LWS_PRE, 0);
    {
        std::lock_guard lock(_connection->mutex);
        // After Close further messages are dropped without an error.
        if (_connection->isClosing) return;
        _connection->outgoing.push_back({std::move(message), isBinary});
    }
    _connection->Wake();
}

void WebSocket::Close(std::uint16_t code, const std::string& reason) {
    constexpr std::size_t longestReason = 123;    // in bytes, by the protocol
    std::string text = RepairUtf8(reason);
    if (text.size() > longestReason) {
        // The size check makes sure that text[123] exists. If it continues a character, the cut
        // moves back to that character's first byte: with 62 two-byte characters, 124 bytes, byte
        // 123 is the second half of the last one, so the cut is at 122 and 61 characters stay.
        std::size_t end = longestReason;
        while ((text[end] & 0xC0) == 0x80) --end;    // inside a character
        text.resize(end);
    }
    {
        std::lock_guard lock(_connection->mutex);
        // Only the first Close counts; later ones can't change the code or reason.
        if (std::exchange(_connection->isClosing, true)) return;
        _connection->closeCode = code;
        _connection->closeReason = std::move(text);
    }
    State open = State::Open;
    // Only Open becomes Closing. Closed must stay, or End would tell `closed` twice.
    _connection->state.compare_exchange_strong(open, State::Closing);
    _connection->Wake();
}

WebSocket::State WebSocket::GetState() const { return _connection->state; }

}    // namespace engine
