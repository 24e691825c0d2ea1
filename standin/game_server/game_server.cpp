#include "standin/game_server/game_server.h"

#include <poll.h>

#include <array>
#include <asio.hpp>
#include <atomic>
#include <cstdio>
#include <deque>
#include <nlohmann/json.hpp>

#include "standin/game_server/frames.h"
#include "standin/game_server/house.h"
#include "standin/game_server/script.h"

namespace standin {
namespace {

using asio::ip::tcp;

constexpr double LongestSilence = 20, LatePing = 5.5;    // in seconds of the client's, however fast the game runs

constexpr std::pair<std::string_view, Fault> Faults[] = {
    {"none", Fault::None},
    {"byte-by-byte", Fault::ByteByByte},
    {"joined-frames", Fault::JoinedFrames},
    {"silence", Fault::Silence},
    {"late-pings", Fault::LatePings},
    {"broken-frame", Fault::BrokenFrame},
    {"close", Fault::Close},
    {"second-client", Fault::SecondClient},
    {"refuse-join", Fault::RefuseJoin},
    {"refuse-draw", Fault::RefuseDraw},
    {"refuse-discard", Fault::RefuseDiscard},
    {"refuse-finish", Fault::RefuseFinish},
};

}    // namespace

std::optional<Fault> FaultNamed(std::string_view name) {
    for (const auto& [known, fault] : Faults)
        if (known == name) return fault;
    return {};
}

std::string FaultNames() {
    std::string names;
    for (const auto& [name, fault] : Faults) names += (names.empty() ? "" : ", ") + std::string(name);
    return names;
}

// The sockets have a thread of their own. What they bring is handled under the clockwork's lock, as are alarms and the
// calls of tests; what is said then waits in its line until that thread writes it.
class GameServer::Sockets {
public:
    explicit Sockets(GameServerOptions options)
        : _options(std::move(options))
        , _script(_options.script.empty() ? Script::Lines() : Script::Read(_options.script))
        , _clockwork(_options.timeFactor)
        , _house(std::in_place, _options, _clockwork)
        , _acceptor(_context,
                    tcp::endpoint(asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(_options.port))) {
        _acceptor.non_blocking(true);
        Accept();
        _thread = std::thread([this] { _context.run(); });
    }

    ~Sockets() {
        _context.stop();
        _thread.join();
        const auto lock = _clockwork.Lock();
        for (const auto& line : _lines) line->Quiet();
        _house.reset();
    }

    int Port() const { return _acceptor.local_endpoint().port(); }

    void Do(Fault fault) {
        const auto lock = _clockwork.Lock();
        if (fault < Fault::BrokenFrame) _mode = fault;
        else if (fault == Fault::BrokenFrame)
            for (const auto& line : _lines) line->SendBroken();
        else if (fault == Fault::Close) CloseAll();
        else if (fault == Fault::SecondClient) _house->SignOutEverybody();
        else _house->Do(fault);
    }

    void CloseAfter(int messages) {
        const auto lock = _clockwork.Lock();
        _untilClose = messages;
    }

    std::optional<Game> GameOf(std::int64_t userId) {
        const auto lock = _clockwork.Lock();
        return _house->GameOf(userId);
    }

    void WishDeal(const DealWishes& wishes) {
        const auto lock = _clockwork.Lock();
        _house->deal = wishes;
    }

    void Send(const std::string& json) {
        const auto lock = _clockwork.Lock();
        for (const auto& line : _lines) line->Send(json);
    }

    // A client's line is open before this side has taken it.
    int Lines() {
        const auto lock = _clockwork.Lock();
        pollfd waiting{_acceptor.native_handle(), POLLIN, 0};
        return static_cast<int>(_lines.size()) + (::poll(&waiting, 1, 0) > 0);
    }

    std::atomic<int> sent = 0, heard = 0;

private:
    class Line : public Client, public std::enable_shared_from_this<Line> {
    public:
        Line(Sockets& server, tcp::socket socket)
            : _server(server), _socket(std::move(socket)), _reader(server._options.key) {}

        void Begin() {
            asio::error_code ignored;
            _socket.set_option(tcp::no_delay(true), ignored);
            if (!_server._script.empty()) _script.emplace(_server._script, *this, _server._clockwork).Run();
            AwaitSound();
            Read();
        }

        void Quiet() {
            _silence.Stop();
            _latePings.clear();
            _script.reset();
        }

        void Send(const std::string& text) override {
            if (_isClosing || _server._mode == Fault::Silence) return;
            _server.Print("<", text);
            Put(ToFrame(text, _server._options.key));
            ++_server.sent;
            if (_server._untilClose > 0 && --_server._untilClose == 0) _server.CloseAll();
        }

        // One that is no Base64, and one that is but holds nothing.
        void SendBroken() { Put(std::string("?broken?\0AAAAAAAAAAA=\0", 22)); }

        void Close() override {
            _isClosing = true;
            asio::post(_server._context, [self = shared_from_this()] { self->Write(); });
        }

    private:
        void Put(std::string frame) {
            _frames.push_back(std::move(frame));
            asio::post(_server._context, [self = shared_from_this()] { self->Write(); });
        }

        void AwaitSound() {
            _silence = _server._clockwork.After(LongestSilence * _server._options.timeFactor, [this] { Close(); });
        }

        // On the sockets' thread from here on.

        void Read() {
            _socket.async_read_some(asio::buffer(_input),
                                    [self = shared_from_this()](asio::error_code error, std::size_t count) {
                                        const auto lock = self->_server._clockwork.Lock();
                                        if (error) return self->_server.Lose(*self);
                                        if (!self->_isClosing) self->Receive({self->_input.data(), count});
                                        self->Read();
                                    });
        }

        void Receive(std::string_view bytes) {
            AwaitSound();
            for (const auto& text : _reader.Read(bytes)) {
                const Json message = text ? Json::parse(*text, nullptr, false) : Json(Json::value_t::discarded);
                if (message.is_object()) Handle(message);
                else _server.Print("!", "a broken message");
                ++_server.heard;
            }
            if (_reader.IsEndless()) Close();
        }

        void Handle(const Json& message) try {
            Json shown = message;
            shown.erase("secret");
            _server.Print(">", shown.dump());
            const int command = message.value("command", 0);
            if (command == 3010 && _server._mode == Fault::LatePings) {
                _latePings.push_back(_server._clockwork.After(LatePing * _server._options.timeFactor, [this, message] {
                    _server._house->Receive(*this, message);
                }));
                if (_latePings.size() > 4) _latePings.pop_front();    // answered long ago
            } else if (_script && command != 3010) _script->Hear(command);
            else _server._house->Receive(*this, message);
        } catch (const Json::exception& error) { _server.Print("!", error.what()); }

        void Write() {
            if (_isWriting) return;
            const auto lock = _server._clockwork.Lock();
            if (_frames.empty()) {
                if (!_isClosing) return;
                asio::error_code ignored;
                _socket.shutdown(tcp::socket::shutdown_send, ignored);
                return _server.Lose(*this);
            }
            if (_server._mode == Fault::JoinedFrames)
                for (; _frames.size() > 1; _frames.erase(_frames.begin() + 1)) _frames.front() += _frames[1];
            const std::size_t size = _server._mode == Fault::ByteByByte ? 1 : _frames.front().size() - _written;
            _isWriting = true;
            asio::async_write(_socket, asio::buffer(_frames.front().data() + _written, size),
                              [self = shared_from_this()](asio::error_code error, std::size_t count) {
                                  self->_isWriting = false;
                                  if (error) return;
                                  self->HaveWritten(count);
                                  self->Write();
                              });
        }

        void HaveWritten(std::size_t count) {
            const auto lock = _server._clockwork.Lock();
            _written += count;
            if (_written < _frames.front().size()) return;
            _frames.pop_front();
            _written = 0;
        }

        Sockets& _server;
        tcp::socket _socket;
        FrameReader _reader;
        std::array<char, 4096> _input;
        std::deque<std::string> _frames;    // the first may be under way
        std::size_t _written = 0;           // of it
        bool _isWriting = false, _isClosing = false;
        std::optional<Script> _script;
        std::deque<Clockwork::Alarm> _latePings;
        Clockwork::Alarm _silence;
    };

    void Accept() {
        _acceptor.async_wait(tcp::acceptor::wait_read, [this](asio::error_code error) {
            const auto lock = _clockwork.Lock();
            if (tcp::socket socket = _acceptor.accept(error); !error)
                _lines.emplace_back(std::make_shared<Line>(*this, std::move(socket)))->Begin();
            Accept();
        });
    }

    void Lose(Line& line) {
        line.Quiet();
        _house->Lose(line);
        std::erase_if(_lines, [&](const auto& known) { return known.get() == &line; });
    }

    void CloseAll() {
        for (const auto& line : _lines) line->Close();
    }

    void Print(const char* direction, const std::string& text) const {
        if (_options.prints) std::printf("%s %s\n", direction, text.c_str()), std::fflush(stdout);
    }

    const GameServerOptions _options;
    const Script::Lines _script;
    Clockwork _clockwork;
    std::optional<House> _house;
    Fault _mode = Fault::None;
    int _untilClose = 0;
    asio::io_context _context{1};
    tcp::acceptor _acceptor;
    std::vector<std::shared_ptr<Line>> _lines;
    std::thread _thread;
};

GameServer::GameServer(GameServerOptions options) : _sockets(std::make_unique<Sockets>(std::move(options))) {}
GameServer::~GameServer() = default;
int GameServer::Port() const { return _sockets->Port(); }
std::optional<Game> GameServer::GameOf(std::int64_t userId) const { return _sockets->GameOf(userId); }
void GameServer::Do(Fault fault) { _sockets->Do(fault); }
void GameServer::CloseAfter(int messages) { _sockets->CloseAfter(messages); }
void GameServer::WishDeal(const DealWishes& wishes) { _sockets->WishDeal(wishes); }
void GameServer::Send(const std::string& json) { _sockets->Send(json); }
int GameServer::Sent() const { return _sockets->sent; }
int GameServer::Heard() const { return _sockets->heard; }
int GameServer::Lines() const { return _sockets->Lines(); }

}    // namespace standin
