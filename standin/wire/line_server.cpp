/*
 * Serves TCP connections on a loopback port from one thread that runs the asio context. An
 * accepted socket becomes a Connection, which makes its Talk, hands it what arrives, and queues
 * what the Talk writes until the sockets' thread sends it. The states are kept by client port and
 * outlive their connections, so that others can still ask how a line ended. Handlers and the
 * public methods take the same clockwork lock before they touch any of this.
 */
#include "standin/wire/line_server.h"

#include <poll.h>

#include <array>
#include <asio.hpp>
#include <deque>
#include <map>
#include <thread>
#include <vector>

namespace standin {

using asio::ip::tcp;

// Everything here happens under the clockwork's lock. What is written waits in its line for the sockets' thread.
class LineServer::Sockets {
public:
    Sockets(Clockwork clockwork, int port, MakeTalk makeTalk)
        : clockwork(std::move(clockwork)), _makeTalk(std::move(makeTalk)) {
        // Must come before bind: the acceptor later binds the same address while this socket still
        // holds it, which needs address reuse on both.
        _portKeeper.set_option(tcp::socket::reuse_address(true));
        _portKeeper.bind({asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port)});
        // For port 0 the system has picked one; reading it back lets each later acceptor bind that
        // same port.
        address = _portKeeper.local_endpoint();
        SetRefusing(false);
        // Started last, so that a throw from bind or listen leaves no running thread behind.
        _thread = std::thread([this] { _context.run(); });
    }

    ~Sockets() {
        // Joined before the lock is taken, since a handler may be waiting for that lock and could
        // then never finish. Afterwards End destroys each Talk under the lock.
        _context.stop();
        _thread.join();
        const auto lock = clockwork.Lock();
        while (!_lines.empty()) _lines.back()->End();
    }

    void SetRefusing(bool isRefusing) {
        if (isRefusing == IsRefusing()) return;
        if (isRefusing) return _acceptor.reset();
        // Non-blocking, so that accept returns an error and doesn't hang under the lock when the
        // waiting client has gone.
        _acceptor.emplace(_context, address).non_blocking(true);
        Accept();
    }
    bool IsRefusing() const { return !_acceptor; }

    int OpenLines() { return static_cast<int>(_lines.size()) + HasWaitingLine(); }

    bool HasWaitingLine() {
        // poll skips a negative descriptor, so the answer is no while refusing. A queue of any
        // length counts as one: with 2 lines open and 3 waiting, OpenLines gives 3.
        pollfd waiting{_acceptor ? _acceptor->native_handle() : -1, POLLIN, 0};
        return ::poll(&waiting, 1, 0) > 0;
    }

    const Clockwork clockwork;
    tcp::endpoint address;
    Pace pace = Pace::AsWritten;
    std::map<int, std::shared_ptr<const LineState>> states;    // by the client's port

private:
    // Owned by _lines and by each handler under way. End takes it out of _lines, and the object
    // goes with the last of those handlers.
    class Connection final : public Line, public std::enable_shared_from_this<Connection> {
    public:
        Connection(Sockets& server, tcp::socket socket) : _server(server), _socket(std::move(socket)) {}

        void Begin(int clientPort) {
            asio::error_code ignored;
            _socket.set_option(tcp::no_delay(true), ignored);
            // A later connection from the same port replaces this entry; the earlier one keeps
            // writing to its own state.
            _server.states[clientPort] = _state;
            _talk = _server._makeTalk(*this);
            Read();
        }

        void End() {
            // Keeps the object alive while its entry in _lines is erased. End may come twice, from
            // Flush and then from a failed read; the second call changes nothing.
            const auto self = shared_from_this();
            _state->isOver = true;
            _state->isClosing = _state->isHolding = false;
            std::erase(_server._lines, self);
            _talk.reset();
        }

        void Write(std::string bytes) override {
            // An empty piece must not be queued, because byte by byte at least one byte of the
            // first piece is sent.
            if (!IsOpen() || bytes.empty()) return;
            // Counted before anything is sent: after writes of 5 and 7 bytes it is 12, however few
            // have reached the client.
            _state->said += std::ssize(bytes);
            _pieces.push_back(std::move(bytes));
            Wake();
        }

        void Close() override {
            if (!IsOpen()) return;
            _state->isClosing = true;
            _state->isHolding = false;
            Wake();
        }

        void SetHolding(bool isHolding) override { _state->isHolding = isHolding && IsOpen(); }

    private:
        bool IsOpen() const { return !_state->isClosing && !_state->isOver; }

        void Wake() {
            // Posted, not called in place, so that a Talk which closes its line from within Hear
            // isn't destroyed by End while it still runs.
            asio::post(_server._context, [self = shared_from_this()] {
                const auto lock = self->_server.clockwork.Lock();
                self->Flush();
            });
        }

        // Goes on after the server's close: a socket that ends with unread bytes would reset the client's.
        void Read() {
            const auto hear = [self = shared_from_this()](asio::error_code error, std::size_t count) {
                const auto lock = self->_server.clockwork.Lock();
                if (error) return self->End();
                if (self->IsOpen()) self->_talk->Hear({self->_input.data(), count});
                // Bytes that come after the close are counted though no Talk hears them, so the
                // count can still reach what the client sent.
                self->_state->heard += static_cast<std::int64_t>(count);
                self->Read();
            };
            _socket.async_read_some(asio::buffer(_input), hear);
        }

        void Flush() {
            // The write under way calls Flush again when it is done. The line is shut only after
            // the last piece, and only for sending, so Read can go on.
            if (_isWriting) return;
            if (!_pieces.empty()) return WriteFirstPiece();
            if (!_state->isClosing) return;
            asio::error_code ignored;
            _socket.shutdown(tcp::socket::shutdown_send, ignored);
            End();
        }

        void WriteFirstPiece() {
            // Nothing is being written here, so the first piece may grow and move: "ab", "c" and
            // "d" go out as "abcd".
            if (_server.pace == Pace::Joined)
                for (; _pieces.size() > 1; _pieces.erase(_pieces.begin() + 1)) _pieces.front() += _pieces[1];
            // The rest of the piece can be shorter than the whole when the pace was changed
            // midway: 2 of 5 bytes written leave 3.
            const std::size_t size = _server.pace == Pace::ByteByByte ? 1 : _pieces.front().size() - _written;
            const auto goOn = [self = shared_from_this()](asio::error_code error, std::size_t count) {
                const auto lock = self->_server.clockwork.Lock();
                if (error) return self->End();
                self->HaveWritten(count);
            };
            _isWriting = true;
            // The buffer points into the first piece. Write only appends to the deque, which
            // leaves that piece where it is.
            asio::async_write(_socket, asio::buffer(_pieces.front().data() + _written, size), goOn);
        }

        void HaveWritten(std::size_t count) {
            _isWriting = false;
            _written += count;
            if (_written == _pieces.front().size()) {
                _pieces.pop_front();
                _written = 0;
            }
            Flush();
        }

        Sockets& _server;
        tcp::socket _socket;
        const std::shared_ptr<LineState> _state = std::make_shared<LineState>();
        std::unique_ptr<Talk> _talk;
        std::array<char, 1 << 16> _input;
        std::deque<std::string> _pieces;    // the first may be under way
        std::size_t _written = 0;           // bytes of the first piece
        bool _isWriting = false;
    };

    // Waits for a client and accepts it only under the lock, so whoever holds the lock sees it
    // either as waiting or in _lines. Each call waits once and the handler calls again, until the
    // acceptor is dropped.
    void Accept() {
        _acceptor->async_wait(tcp::acceptor::wait_read, [this](asio::error_code error) {
            const auto lock = clockwork.Lock();
            if (error || !_acceptor) return;
            tcp::endpoint client;
            if (tcp::socket socket = _acceptor->accept(client, error); !error)
                _lines.emplace_back(std::make_shared<Connection>(*this, std::move(socket)))->Begin(client.port());
            Accept();
        });
    }

    const MakeTalk _makeTalk;
    asio::io_context _context;
    // Keeps run from returning when no operation is pending, as while refusing without open lines.
    asio::executor_work_guard<asio::io_context::executor_type> _work = asio::make_work_guard(_context);
    tcp::socket _portKeeper{_context, tcp::v4()};    // bound, so that nobody else gets the port while none listens
    std::optional<tcp::acceptor> _acceptor;
    std::vector<std::shared_ptr<Connection>> _lines;
    std::thread _thread;
};

LineServer::LineServer(Clockwork clockwork, int port, MakeTalk makeTalk)
    : _sockets(std::make_unique<Sockets>(std::move(clockwork), port, std::move(makeTalk))) {}

// Defined here because the unique_ptr can only delete Sockets where that class is complete.
LineServer::~LineServer() = default;

int LineServer::Port() const { return _sockets->address.port(); }

void LineServer::SetPace(Pace pace) {
    const auto lock = _sockets->clockwork.Lock();
    _sockets->pace = pace;
}

void LineServer::SetRefusing(bool isRefusing) {
    const auto lock = _sockets->clockwork.Lock();
    _sockets->SetRefusing(isRefusing);
}

bool LineServer::IsRefusing() const {
    const auto lock = _sockets->clockwork.Lock();
    return _sockets->IsRefusing();
}

void LineServer::ForgetEndedLines() {
    const auto lock = _sockets->clockwork.Lock();
    std::erase_if(_sockets->states, [](const auto& state) { return state.second->isOver; });
}

int LineServer::OpenLines() const {
    const auto lock = _sockets->clockwork.Lock();
    return _sockets->OpenLines();
}

bool LineServer::HasWaitingLine() const {
    const auto lock = _sockets->clockwork.Lock();
    return _sockets->HasWaitingLine();
}

std::optional<LineState> LineServer::StateOf(int clientPort) const {
    const auto lock = _sockets->clockwork.Lock();
    const auto state = _sockets->states.find(clientPort);
    if (state == _sockets->states.end()) return {};
    // A copy, so the caller can read it after the lock is released.
    return *state->second;
}

}    // namespace standin
