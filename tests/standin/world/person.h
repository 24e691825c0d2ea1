#pragma once
#include <deque>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>

#include "standin/game_server/frames.h"
#include "standin/okey/judge.h"

namespace tests {

using Json = nlohmann::ordered_json;

// A client that is nothing but a socket. What the server has said is here when `Listen` returns: it ends with a ping,
// and the answer to that comes last.
class Person {
public:
    explicit Person(int port, std::int64_t id = 1);
    Person(const Person&) = delete;
    ~Person();

    void Say(const Json& message) { SayBytes(standin::ToFrame(message.dump(), Key)); }
    void SayBytes(std::string_view bytes);
    void Listen();
    Json SignIn(const std::string& secret = "s", const std::string& deviceId = "d");

    // The first message that isn't read yet, or the first with this command; those before it are forgotten. None when
    // there is none.
    std::optional<Json> Next();
    Json Hear(int command);
    Json Ask(const Json& message) { return Say(message), Listen(), Hear(message["command"]); }
    Json Await(int command, double seconds = 30);    // lets time pass until it is here
    bool IsCut() const { return _isCut; }

    const std::int64_t id;

private:
    static constexpr auto Key = "71036140";

    int _socket;
    bool _isCut = false;
    standin::FrameReader _reader{Key};
    std::deque<Json> _heard;
};

// Plays by the rules, and checks that what the server tells fits together.
class OkeyPlayer {
public:
    OkeyPlayer(Person& person, const Json& start);    // message 4000, or 2001 in the middle of a game
    Json Play(int turns = 1000);    // until the game ends, which it returns, or after so many own turns

    standin::Tiles hand;
    int pile;
    std::int64_t turn, gameId, chips = 0;    // chips: only their changes

private:
    void Hear(const Json& message);
    void Move();

    Person& _person;
    standin::Judge _judge;
    int _offered = -1;    // the last discard
};

}    // namespace tests
