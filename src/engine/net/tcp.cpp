/*
 * Connects to servers over TCP and looks up host names, with the socket work on one thread that
 * starts on first use. The client's methods post a function to that thread and return a task at
 * once; the answer is handed to the pool later, so a caller's continuation doesn't hold up the
 * sockets. The posted functions run one at a time, which is why a connection needs no lock: only
 * its two flags and its traffic entry are touched from other threads. Whatever is pending on a
 * connection shares it, so it may outlast its client.
 */
#include "engine/net/tcp.h"

#include <asio.hpp>
#include <atomic>
#include <deque>
#include <map>

#include "engine/async/pool.h"
#include "engine/base/clock.h"
#include "engine/net/traffic.h"

namespace engine {
namespace {

using asio::ip::tcp;

// Waits for all sockets on a thread of its own. Never freed: a host look-up may still hang when the process ends.
asio::io_context& Sockets() {
    static asio::io_context& context = *new asio::io_context(1);
    // Destroyed when the process ends, though the context isn't. The thread comes last, as members
    // are made in order: without the work guard run() could return at once for lack of work.
    static const struct Runner {
        ~Runner() {
            asio::post(context, [] { context.stop(); });    // after what was sent last
            thread.join();
        }
        asio::executor_work_guard<asio::io_context::executor_type> work = asio::make_work_guard(context);
        std::thread thread{[] { context.run(); }};
    } runner;
    return context;
}

// The first entry that matches gives the code and name, while the message stays the system's own.
// EPERM and access_denied both become 10013; an error that isn't listed becomes -1.
std::exception_ptr ToError(const asio::error_code& error) {
    static const struct {
        asio::error_code error;
        int code;
        const char* name;
    } known[] = {
        {asio::error::operation_aborted, 995, "OperationAborted"},
        {asio::error::access_denied, 10013, "AccessDenied"},
        {{EPERM, asio::system_category()}, 10013, "AccessDenied"},
        {asio::error::no_descriptors, 10024, "TooManyOpenSockets"},
        {asio::error::address_family_not_supported, 10047, "AddressFamilyNotSupported"},
        {{EADDRNOTAVAIL, asio::system_category()}, 10049, "AddressNotAvailable"},
        {asio::error::network_down, 10050, "NetworkDown"},
        {asio::error::network_unreachable, 10051, "NetworkUnreachable"},
        {asio::error::connection_aborted, 10053, "ConnectionAborted"},
        {asio::error::connection_reset, 10054, "ConnectionReset"},
        {asio::error::not_connected, 10057, "NotConnected"},
        {asio::error::broken_pipe, 10058, "Shutdown"},
        {asio::error::timed_out, 10060, "TimedOut"},
        {asio::error::connection_refused, 10061, "ConnectionRefused"},
        {asio::error::host_unreachable, 10065, "HostUnreachable"},
        {asio::error::host_not_found, 11001, "HostNotFound"},
        {asio::error::host_not_found_try_again, 11002, "TryAgain"},
    };
    for (const auto& entry : known)
        if (entry.error == error) return std::make_exception_ptr(SocketError(entry.code, entry.name, error.message()));
    return std::make_exception_ptr(SocketError(-1, "SocketError", error.message()));
}

// Ends a task from the pool, with the error if there is one. The values are copied into the
// function, so the caller's locals needn't last.
template <class T, class... Value>
void Answer(const TaskSource<T>& source, const asio::error_code& error, Value... value) {
    RunOnPool([=] {
        if (error) source.SetError(ToError(error));
        else source.SetResult(value...);
    });
}

// The key of a shared look-up. The same host with another port or family is another name.
struct Name {
    std::string host, service = {};
    bool onlyIpv6 = false;
    auto operator<=>(const Name&) const = default;
};

struct LookUp {
    using Finish = std::function<void(asio::error_code, const tcp::resolver::results_type&)>;
    const double start = clock.RealTime();
    std::vector<Finish> waiting = {};
};

// Looks the host up on a new thread, as a name server that doesn't answer blocks it for long. Requests for the same
// name share the look-up for a while; later the network may be another one. All but the new thread's function runs on
// the sockets' thread.
void StartLookUp(const Name& name, LookUp::Finish finish) {
    constexpr double longestShared = 5;                                      // seconds
    static auto& underWay = *new std::map<Name, std::shared_ptr<LookUp>>;    // never freed, as the sockets
    auto& latest = underWay[name];
    // An entry is erased when its look-up ends, so only one still running is shared. If a name
    // server hangs and requests come at 0, 3 and 6 s, the second joins the first, while the third
    // starts a new look-up that takes over the map's entry. The first thread still answers its own
    // two.
    const bool isShared = latest && clock.RealTime() - latest->start < longestShared;
    if (!isShared) latest = std::make_shared<LookUp>();
    latest->waiting.push_back(std::move(finish));
    if (isShared) return;
    const auto end = [lookUp = latest](asio::error_code error, const tcp::resolver::results_type& places) {
        // Erases only an entry that still points to this look-up, as a newer one may have replaced
        // it, and does so before the answers, so that nobody joins a look-up that is over.
        std::erase_if(underWay, [&](const auto& entry) { return entry.second == lookUp; });
        for (const auto& finish : lookUp->waiting) finish(error, places);
    };
    try {
        std::thread([name, end] {
            asio::error_code error;
            tcp::resolver resolver(Sockets());
            const auto places = name.onlyIpv6 ? resolver.resolve(tcp::v6(), name.host, name.service, error)
                                              : resolver.resolve(name.host, name.service, error);
            // Back to the sockets' thread, as the map and the waiting list have no lock.
            asio::post(Sockets(), [=] { end(error, places); });
        }).detach();
    } catch (const std::system_error&) { end(asio::error::host_not_found_try_again, {}); }    // no more threads
}

}    // namespace

// All but the flags and the traffic is for the sockets' thread.
struct TcpClient::Connection : std::enable_shared_from_this<Connection> {
    explicit Connection(Family family) : family(family) {}

    const Family family;
    std::atomic<bool> connected = false, closed = false;
    int remotePort = 0;
    std::deque<tcp::endpoint> untried;
    std::vector<std::shared_ptr<tcp::socket>> attempts;    // under way
    asio::steady_timer nextAttempt{Sockets()};
    tcp::socket socket{Sockets()};
    // Set while a Connect is pending. EndConnect takes it out before answering, so the task ends
    // only once.
    std::optional<TaskSource<>> connecting;
    traffic::Errand connectErrand;
    const traffic::Entry traffic{traffic::Kind::Socket};

    // If an address doesn't answer soon, the next is tried, too; the first that connects wins.
    void TryNextAddress() {
        constexpr auto headStart = std::chrono::milliseconds(250);
        if (untried.empty()) return;
        // Example with three addresses: the first starts at 0 ms and stays silent, the second
        // starts at 250 ms and is refused at 260 ms. EndAttempt then starts the third at once, and
        // the timer is set anew to 510 ms.
        const auto attempt = attempts.emplace_back(std::make_shared<tcp::socket>(Sockets()));
        attempt->async_connect(untried.front(), [self = shared_from_this(), attempt](asio::error_code error) {
            self->EndAttempt(attempt, error);
        });
        untried.pop_front();
        // This cancels an earlier wait, whose handler then gets an error and starts nothing.
        nextAttempt.expires_after(headStart);
        nextAttempt.async_wait([self = shared_from_this()](asio::error_code error) {
            if (!error) self->TryNextAddress();
        });
    }
    void EndAttempt(const std::shared_ptr<tcp::socket>& attempt, const asio::error_code& error) {
        if (std::erase(attempts, attempt) == 0) return;    // another one was faster
        // A failure is final only when no address is untried and no other attempt is under way.
        // The error reported is that of the last attempt to fail.
        if (error && !untried.empty()) return TryNextAddress();
        if (error && !attempts.empty()) return;
        if (!error) {
            socket = std::move(*attempt);
            asio::error_code ignored;
            socket.set_option(tcp::no_delay(true), ignored);
            connected = true;
        }
        EndConnect(error);
    }
    // Ends connecting after success, failure or Close, and clears what could still start or win.
    // Close calls it in any state; with nothing pending it answers nobody.
    void EndConnect(const asio::error_code& error) {
        asio::error_code ignored;
        untried.clear();
        nextAttempt.cancel();
        // Closed attempts still get their handlers called. The list is emptied first, so
        // EndAttempt ignores them.
        for (const auto& attempt : std::exchange(attempts, {})) attempt->close(ignored);
        if (connected) traffic.Connect(socket.local_endpoint(ignored).port(), remotePort);
        if (const auto source = std::exchange(connecting, {})) Answer(*source, error);
        connectErrand.reset();
    }
};

TcpClient::TcpClient(Family family) : _connection(std::make_shared<Connection>(family)) {}

Task<> TcpClient::Connect(const std::string& host, int port) {
    const TaskSource<> source;
    asio::post(Sockets(), [connection = _connection, host, port, source, errand = traffic::BeginErrand()] {
        // Refuses a second Connect while one is pending or has succeeded. After a failure
        // `connecting` is empty again, so another try is allowed.
        if (connection->closed || connection->connecting || connection->connected)
            return Answer(source, asio::error::operation_aborted);
        connection->connecting = source;
        connection->connectErrand = errand;
        connection->remotePort = port;
        const auto connect = [connection](asio::error_code error, const tcp::resolver::results_type& places) {
            // Close came during the look-up and has already answered the task.
            if (connection->closed) return;
            if (error) return connection->EndConnect(error);
            for (const auto& place : places) connection->untried.push_back(place.endpoint());
            connection->TryNextAddress();
        };
        StartLookUp({host, std::to_string(port), connection->family == Family::OnlyIpv6}, connect);
    });
    return source.Task();
}

Task<std::size_t> TcpClient::Read(std::uint8_t* buffer, std::size_t size) {
    const TaskSource<std::size_t> source;
    _connection->traffic.BeginRead();
    // This errand ends once the read has started, as a read may wait for long. From then on the
    // entry's count of reads shows it.
    asio::post(Sockets(), [connection = _connection, buffer, size, source, errand = traffic::BeginErrand()] {
        const auto finish = [connection, source](asio::error_code error, std::size_t count) {
            // The peer's closing isn't an error: the task gets 0 bytes, and `connected` stays set.
            if (error == asio::error::eof) error = {};
            if (error) connection->connected = false;
            Answer(source, error, count);
            connection->traffic.EndRead(count);
        };
        // Goes through finish as well, so that the BeginRead above gets its EndRead.
        if (!connection->connected) return finish(asio::error::not_connected, 0);
        connection->socket.async_read_some(asio::buffer(buffer, size), finish);
    });
    return source.Task();
}

Task<> TcpClient::Write(std::vector<std::uint8_t> bytes) {
    const TaskSource<> source;
    // async_write doesn't copy the bytes, so its handler shares them until the write is over.
    const auto shared = std::make_shared<const std::vector<std::uint8_t>>(std::move(bytes));
    _connection->traffic.Send(shared->size());
    asio::post(Sockets(), [connection = _connection, shared, source, errand = traffic::BeginErrand()] {
        if (!connection->connected) return Answer(source, asio::error::not_connected);
        const auto finish = [connection, shared, source, errand](asio::error_code error, std::size_t) {
            if (error) connection->connected = false;
            Answer(source, error);
        };
        asio::async_write(connection->socket, asio::buffer(*shared), finish);
    });
    return source.Task();
}

// Close sets `closed` at once but clears `connected` later, on the sockets' thread, so both are
// asked.
bool TcpClient::IsConnected() const { return _connection->connected && !_connection->closed; }

void TcpClient::Close() {
    _connection->closed = true;    // `connected` stays set, so that writes posted before this still run
    _connection->traffic.Close();
    asio::post(Sockets(), [connection = _connection, errand = traffic::BeginErrand()] {
        connection->connected = false;
        asio::error_code ignored;
        // Pending reads and writes now end with operation_aborted, as EndConnect does for a
        // pending Connect.
        connection->socket.close(ignored);
        connection->EndConnect(asio::error::operation_aborted);
    });
}

Task<std::vector<std::string>> LookUpHost(const std::string& name) {
    const TaskSource<std::vector<std::string>> source;
    const auto finish = [source, errand = traffic::BeginErrand()](asio::error_code error, const auto& places) {
        std::vector<std::string> addresses;
        for (const auto& place : places) addresses.push_back(place.endpoint().address().to_string());
        Answer(source, error, std::move(addresses));
    };
    // The service stays empty, so this look-up isn't shared with one from Connect, whose name
    // holds a port.
    asio::post(Sockets(), [name, finish] { StartLookUp({name}, finish); });
    return source.Task();
}

}    // namespace engine
