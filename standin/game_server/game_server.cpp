/*
 * Runs the game server on a port. The LineServer gets a Guest for each line, which turns the bytes
 * into JSON messages for the House and sends the house's answers back as frames. Hall holds these
 * parts together with the book and the clocks. The calls that reach into the house or the list of
 * guests take the clockwork's lock first, because messages and alarms work on the same state. A
 * fault either changes how the lines behave, strikes the guests present or is passed to the house.
 */
#include "standin/game_server/game_server.h"

#include <atomic>
#include <cstdio>
#include <deque>
#include <nlohmann/json.hpp>

#include "standin/game_server/frames.h"
#include "standin/game_server/house.h"
#include "standin/wire/line_server.h"

namespace standin {
namespace {

constexpr double LongestSilence = 20, LatePing = 5.5;    // seconds
constexpr int PingCommand = 3010;

constexpr std::pair<std::string_view, Fault> Faults[] = {
    {"none", Fault::None},
    {"byte-by-byte", Fault::ByteByByte},
    {"joined-frames", Fault::JoinedFrames},
    {"silence", Fault::Silence},
    {"late-pings", Fault::LatePings},
    {"refuse-lines", Fault::RefuseLines},
    {"broken-frame", Fault::BrokenFrame},
    {"close", Fault::Close},
    {"second-client", Fault::SecondClient},
    {"drop-sign-in", Fault::DropSignIn},
    {"refuse-sign-in", Fault::RefuseSignIn},
    {"refuse-join", Fault::RefuseJoin},
    {"not-eligible", Fault::NotEligible},
    {"table-gone", Fault::TableGone},
    {"refuse-gift", Fault::RefuseGift},
    {"no-opponents", Fault::NoOpponents},
    {"refuse-draw", Fault::RefuseDraw},
    {"refuse-discard", Fault::RefuseDiscard},
    {"refuse-finish", Fault::RefuseFinish},
};

}    // namespace

// An unknown name gives an empty optional, which differs from the known name "none".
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

// Clients' messages are handled under the clockwork's lock, as are alarms and the calls of tests.
struct GameServer::Hall {
    class Guest;

    Hall(GameServerOptions given, Book* shared);
    ~Hall() {
        // The lines go before the house, since a Guest's destructor still calls it and edits the
        // list of guests.
        lines.reset();
        const auto lock = clockwork.Lock();
        house.reset();
    }

    // For calls that make no sense without the user. GameOf asks the house itself, as there an
    // unknown id is an ordinary case.
    User& UserOf(std::int64_t id) {
        if (User* const user = house->Find(id)) return *user;
        throw std::out_of_range("nobody has the id " + std::to_string(id));
    }

    void Print(const char* direction, const std::string& text) const {
        // Flushed at once, so that the log is complete up to the last message even if the process
        // dies.
        if (options.prints) std::printf("%s %s\n", direction, text.c_str()), std::fflush(stdout);
    }

    const GameServerOptions options;
    // Null when the book is shared. It stands before `book`, because members are initialized in
    // this order and `book` may refer to it.
    const std::unique_ptr<Book> ownBook;
    Book& book;
    const Clockwork realTime;    // the client's, however fast the game runs
    const Clockwork clockwork;
    std::optional<House> house;
    // Only the lasting faults of the lines are kept here, the house keeps its own.
    Fault mode = Fault::None;
    // Messages left until all guests are closed, 0 when no countdown runs.
    int untilClose = 0;
    // Atomic, because Sent and Heard read them without the lock.
    std::atomic<int> sent = 0, heard = 0;
    std::vector<Guest*> guests;
    std::optional<LineServer> lines;
};

// Turns one client's bytes into messages and back.
class GameServer::Hall::Guest final : public Talk, public Client {
public:
    // The silence alarm starts here, so a client that connects and never says a word is closed
    // too.
    Guest(Hall& hall, Line& line) : _hall(hall), _line(line), _reader(hall.options.key) {
        _hall.guests.push_back(this);
        AwaitSound();
    }

    ~Guest() override {
        _hall.house->Lose(*this);
        std::erase(_hall.guests, this);
    }

    // What is dropped here is neither printed nor counted, and doesn't put off the silence alarm.
    void Send(const std::string& text) override {
        if (_isClosing || _hall.mode == Fault::Silence) return;
        _hall.Print("<", text);
        _line.Write(ToFrame(text, _hall.options.key));
        AwaitSound();
        ++_hall.sent;
        // Pings don't count. After CloseAfter(3) the third other message is still written, and
        // then every guest is closed, not just its receiver. While the countdown runs the text
        // must be JSON, or the parse throws.
        if (_hall.untilClose > 0 && Json::parse(text).value("command", 0) != PingCommand && --_hall.untilClose == 0)
            for (Guest* guest : _hall.guests) guest->Close();
    }

    // Two broken frames: one is no Base64, the other can't be decrypted.
    void SendBroken() { _line.Write(std::string("?broken?\0AAAAAAAAAAA=\0", 22)); }

    void Close() override {
        // Stops further messages from being written to a line that is on its way out.
        _isClosing = true;
        _line.Close();
    }

    void Hear(std::string_view bytes) override {
        AwaitSound();
        for (const auto& text : _reader.Read(bytes)) {
            // Parses without exceptions. Bad JSON gives a discarded value, and a broken frame is
            // turned into one too, so the check for an object catches both.
            const Json message = text ? Json::parse(*text, nullptr, false) : Json(Json::value_t::discarded);
            if (message.is_object()) Handle(message);
            else _hall.Print("!", "a broken message");
            // Broken messages count as heard too.
            ++_hall.heard;
        }
        // Without this a client that never sends a zero byte would make the reader's buffer grow
        // without end.
        if (_reader.IsEndless()) Close();
    }

private:
    // Restarted by each message of either side, as a client pings only when it hears nothing.
    void AwaitSound() {
        // Measured in real time, so a faster game doesn't shorten the 20 seconds that a client
        // has.
        _silence = _hall.realTime.After(LongestSilence, [this] { Close(); });
    }

    // A message with a field of the wrong type is logged and ends there, and the guest stays
    // connected. Steps that the house took before the exception are not undone.
    void Handle(const Json& message) try {
        // Only the copy for the log loses its secret, the house receives the whole message.
        Json shown = message;
        shown.erase("secret");
        _hall.Print(">", shown.dump());
        const int command = message.value("command", 0);
        if (command == PingCommand && _hall.mode == Fault::LatePings) {
            // The message is captured by value, since the original is gone by the time the alarm
            // rings.
            _latePings.push_back(
                _hall.realTime.After(LatePing, [this, message] { _hall.house->Receive(*this, message); }));
            if (_latePings.size() > 4) _latePings.pop_front();    // answered long ago
        } else if (command == 1000 && _hall.house->HasFault(Fault::DropSignIn)) Close();
        else _hall.house->Receive(*this, message);
    } catch (const Json::exception& error) { _hall.Print("!", error.what()); }

    Hall& _hall;
    Line& _line;
    FrameReader _reader;
    bool _isClosing = false;
    std::deque<Clockwork::Alarm> _latePings;
    Clockwork::Alarm _silence;
};

Account GameServerOptions::Newcomer() const {
    Account account;
    account.name = name;
    account.chips = chips;
    account.level = level;
    account.bonusStage = bonusStage;
    account.bonusPlayed = bonusPlayed;
    return account;
}

// A number of rooms out of range throws before the house is made or a port is opened.
GameServer::Hall::Hall(GameServerOptions given, Book* shared)
    : options(std::move(given))
    , ownBook(shared ? nullptr : std::make_unique<Book>(Clockwork(), options.Newcomer()))
    , book(shared ? *shared : *ownBook)
    , realTime(book.Time())
    , clockwork(realTime.Faster(options.timeFactor)) {
    if (options.rooms < 1 || options.rooms > GameServerOptions::MostRooms)
        throw std::out_of_range("there can't be " + std::to_string(options.rooms) + " rooms");
    // Held until the constructor ends, so no message is handled while the hall is half built. The
    // house comes before the lines, because guests use it from their first message.
    const auto lock = clockwork.Lock();
    house.emplace(options, book, shared != nullptr);
    try {
        lines.emplace(clockwork, options.port, [this](Line& line) { return std::make_unique<Guest>(*this, line); });
    } catch (...) {
        house.reset();    // under the lock, since its alarms are set
        throw;
    }
}

GameServer::GameServer(GameServerOptions options)
    : _hall(std::make_unique<Hall>(std::move(options), /*shared=*/nullptr)) {}

// The book is kept by reference and must outlive the server.
GameServer::GameServer(GameServerOptions options, Book& book)
    : _hall(std::make_unique<Hall>(std::move(options), &book)) {}

GameServer::~GameServer() = default;

int GameServer::Port() const { return _hall->lines->Port(); }

void GameServer::Do(Fault fault) {
    const auto lock = _hall->clockwork.Lock();
    // Depends on the order of the enumerators: those below BrokenFrame are lasting modes of the
    // lines. Each of them sets mode, refusal and pace anew, so nothing of the previous one stays.
    // The others leave the mode alone.
    if (fault < Fault::BrokenFrame) {
        using Pace = LineServer::Pace;
        _hall->mode = fault;
        _hall->lines->SetRefusing(fault == Fault::RefuseLines);
        _hall->lines->SetPace(fault == Fault::ByteByByte     ? Pace::ByteByByte
                              : fault == Fault::JoinedFrames ? Pace::Joined
                                                             : Pace::AsWritten);
    } else if (fault == Fault::BrokenFrame)
        for (Hall::Guest* guest : _hall->guests) guest->SendBroken();
    else if (fault == Fault::Close)
        for (Hall::Guest* guest : _hall->guests) guest->Close();
    else if (fault == Fault::SecondClient) _hall->house->SignOutEverybody();
    else _hall->house->Do(fault);
}

// A new number replaces the countdown that is running, and 0 calls it off.
void GameServer::CloseAfter(int messages) {
    const auto lock = _hall->clockwork.Lock();
    _hall->untilClose = messages;
}

void GameServer::WishDeal(const DealWishes& wishes) {
    const auto lock = _hall->clockwork.Lock();
    _hall->house->deal = wishes;
}

// Takes the same way as the house's messages, so it is counted by Sent and swallowed under
// Fault::Silence.
void GameServer::Send(const std::string& json) {
    const auto lock = _hall->clockwork.Lock();
    for (Hall::Guest* guest : _hall->guests) guest->Send(json);
}

// None for an unknown user and for one who sits at no table.
std::optional<Game> GameServer::GameOf(std::int64_t userId) const {
    const auto lock = _hall->clockwork.Lock();
    const User* const user = _hall->house->Find(userId);
    return user && user->table ? user->table->RunningGame() : std::nullopt;
}

void GameServer::SetTemper(Temper temper) {
    const auto lock = _hall->clockwork.Lock();
    _hall->house->temper = temper;
}

void GameServer::SetFullPot(double seconds) {
    const auto lock = _hall->clockwork.Lock();
    _hall->house->SetFullPot(seconds);
}

void GameServer::StartTournament() {
    const auto lock = _hall->clockwork.Lock();
    _hall->house->StartTournament();
}

void GameServer::EndTournament() {
    const auto lock = _hall->clockwork.Lock();
    _hall->house->EndTournament();
}

void GameServer::PushBalance(std::int64_t userId) {
    const auto lock = _hall->clockwork.Lock();
    _hall->house->PushBalance(_hall->UserOf(userId));
}

bool GameServer::InviteFromSomeTable(std::int64_t userId) {
    const auto lock = _hall->clockwork.Lock();
    return _hall->house->InviteFromSomeTable(_hall->UserOf(userId));
}

std::int64_t GameServer::AskToBeFriends(std::int64_t userId) {
    const auto lock = _hall->clockwork.Lock();
    User& user = _hall->UserOf(userId);
    // Computer players have negative ids, so the search goes downwards. When -1 is a friend
    // already and -2 has asked, the request comes from -3.
    std::int64_t computer = -1;
    while (user.account.friends.contains(computer) || user.askedBy.contains(computer)) --computer;
    _hall->house->AskFriend(_hall->house->Admit(computer), user);
    return computer;
}

void GameServer::DecideGame(std::int64_t userId, Outcome outcome) {
    const auto lock = _hall->clockwork.Lock();
    User& user = _hall->UserOf(userId);
    // Stored even when the user sits at no table, and before DecideSoon, so that the table finds
    // it.
    user.nextOutcome = outcome;
    if (user.table) user.table->DecideSoon();
}

void GameServer::RaiseLevel(std::int64_t userId) {
    const auto lock = _hall->clockwork.Lock();
    _hall->house->RaiseLevel(_hall->UserOf(userId));
}

void GameServer::SetBan(std::int64_t userId, Ban ban) {
    const auto lock = _hall->clockwork.Lock();
    _hall->house->SetBan(_hall->UserOf(userId), ban);
}

int GameServer::Sent() const { return _hall->sent; }
int GameServer::Heard() const { return _hall->heard; }
int GameServer::Lines() const { return _hall->lines->OpenLines(); }
const LineServer& GameServer::Sockets() const { return *_hall->lines; }

}    // namespace standin
