/*
 * Speaks to the server as a plain blocking TCP client and plays okey through it. Say sends at
 * once, but nothing is received until Listen, which fills a queue that Next, Hear and Await empty
 * from the front. Await and Play also push the engine clock ahead in steps of 0.25 seconds.
 * OkeyPlayer changes its picture of the game by the server's messages, not by its own requests, so
 * a move counts when its echo is heard.
 */
#include "tests/standin/world/person.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "engine/base/clock.h"
#include "standin/okey/strategy.h"

namespace tests {

Person::Person(int port, std::int64_t id) : id(id), _socket(::socket(AF_INET, SOCK_STREAM, 0)) {
    const sockaddr_in address{AF_INET, htons(static_cast<std::uint16_t>(port)), {htonl(INADDR_LOOPBACK)}, {}};
    EXPECT_EQ(::connect(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    // Real seconds, not those of the engine clock: without a limit, recv would hang the test when
    // the server says nothing.
    const timeval limit{20, 0};
    ::setsockopt(_socket, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit);
}

Person::~Person() { ::close(_socket); }

// Without MSG_NOSIGNAL, writing to a line that the server has closed would raise SIGPIPE and end
// the whole test run.
void Person::SayBytes(std::string_view bytes) { ::send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

void Person::Listen() {
    Say({{"command", 3010}});
    for (bool isAnswered = false; !isAnswered && !_isCut;) {
        char bytes[4096];
        const ssize_t count = ::recv(_socket, bytes, sizeof bytes, 0);
        if (count < 0 && errno == EINTR) continue;    // the process was paused
        if (count < 0) ADD_FAILURE() << "the server is silent";
        // 0 is a closed line, less is a timeout or an error. The reader gets an empty piece then,
        // since -1 as a size would be enormous.
        if (count <= 0) _isCut = true;
        for (const auto& text : _reader.Read({bytes, static_cast<std::size_t>(std::max<ssize_t>(count, 0))})) {
            const Json message = text ? Json::parse(*text) : Json("broken");
            // The answer to the ping isn't queued, but texts after it in the same piece still are.
            // Broken frames are queued as a string, which Hear skips.
            if (text && message["command"] == 3010) isAnswered = true;
            else _heard.push_back(message);
        }
    }
}

Json Person::SignIn(const std::string& secret, const std::string& deviceId) {
    return Ask({{"command", 1000},
                {"deviceId", deviceId},
                {"deviceType", 1},
                {"locale", "tr"},
                {"secret", secret},
                {"uid", id},
                {"vers", 1}});
}

std::optional<Json> Person::Next() {
    if (_heard.empty()) return {};
    Json next = std::move(_heard.front());
    _heard.pop_front();
    return next;
}

Json Person::Hear(int command) {
    while (const auto message = Next())
        if (message->is_object() && (*message)["command"] == command) return *message;
    return {};
}

// Looks before it waits and once more at the end: 1 second makes four steps and five looks.
Json Person::Await(int command, double seconds) {
    for (double passed = 0;; passed += 0.25) {
        if (const Json message = Hear(command); !message.is_null()) return message;
        if (passed >= seconds || _isCut) return {};
        engine::clock.Advance(0.25);
        Listen();
    }
}

// A 2001 wraps the running game and names whose turn it is; a 4000 is the game itself, and the
// dealer begins.
OkeyPlayer::OkeyPlayer(Person& person, const Json& start)
    : _person(person), _judge((start.contains("game") ? start["game"] : start)["gosterge"]) {
    const Json& game = start.contains("game") ? start["game"] : start;
    hand = game["deck"]["tiles"].get<standin::Tiles>();
    pile = game["stackCount"];
    turn = start.contains("game") ? game["turnInfo"]["currentPlayerId"] : start["dealer"];
    gameId = game["gameId"];
}

// Play(2) moves twice and returns null on the third own turn. The 4000 rounds limit a game to 1000
// seconds of waiting.
Json OkeyPlayer::Play(int turns) {
    for (int waits = 0; waits < 4000; ++waits) {
        while (const auto message = _person.Next()) {
            Hear(*message);
            if ((*message)["command"] == 4010) return *message;
        }
        if (turn != _person.id) engine::clock.Advance(0.25);
        else if (turns-- == 0) return {};
        else Move();
        _person.Listen();
    }
    ADD_FAILURE() << "the game has no end";
    return {};
}

void OkeyPlayer::Hear(const Json& message) {
    EXPECT_EQ(message["error_code"], 0) << message;
    const int command = message["command"];
    if (command == 1988 && message["userId"] == _person.id) chips += message["chip"].get<std::int64_t>();
    if (command == 4002) {
        EXPECT_EQ(message["uid"], turn);
        // With 48 tiles in the pile, a count of 47 means a draw from it, and 48 that the last
        // discard was taken. A tile from the pile is shown to its drawer alone.
        const bool isFromPile = message["stackCount"] != pile, isMine = turn == _person.id;
        pile -= isFromPile;
        EXPECT_EQ(message["stackCount"], pile);
        EXPECT_EQ(message.contains("tile"), isMine || !isFromPile);
        EXPECT_TRUE(isFromPile || message["tile"]["tileId"] == _offered);
        if (isMine) hand.push_back(message["tile"]["tileId"]);
    }
    if (command == 4008) {
        _offered = message["tile"]["tileId"];
        // Tile numbers are unique, so his own discard erases one and another's none. The turn
        // moves on afterwards, because this check needs the one who discarded.
        EXPECT_EQ(std::erase(hand, _offered), turn == _person.id ? 1u : 0u);
        turn = message["nextUser"];
    }
}

void OkeyPlayer::Move() {
    // With 15 tiles he is the dealer or has drawn already, and goes straight on to finish or
    // discard.
    if (hand.size() == 14) {
        const bool takes = _offered >= 0 && standin::WantsTile(hand, _offered, _judge);
        _person.Say({{"command", 4002}, {"from", takes ? 1 : 0}, {"gameId", gameId}});
        _person.Listen();
        // The choice below needs the fifteenth tile; messages after it are left for Play.
        while (hand.size() == 14) {
            const auto answer = _person.Next();
            ASSERT_TRUE(answer);
            Hear(*answer);
        }
    }
    if (const auto finish = standin::FindFinish(hand, _judge))
        _person.Say({{"command", 2007}, {"lastThrown", finish->last}, {"board", finish->board}, {"gameId", gameId}});
    else
        _person.Say({{"command", 4008},
                     {"tile", standin::ChooseDiscards(hand, _judge).front()},
                     {"autoMove", false},
                     {"gameId", gameId}});
}

}    // namespace tests
