#pragma once
#include <string>
#include <vector>

#include "standin/game_server/user.h"
#include "standin/wire/clockwork.h"

namespace standin {

// Speaks to one client by the lines of a file, in place of the game:
//
//     # sign in, then say that the user is at a table
//     await 1000                         until the client sends this command
//     {"command":1000,"error_code":0}    sent as it is
//     wait 0.5                           seconds
class Script {
public:
    using Lines = std::vector<std::string>;
    static Lines Read(const std::string& file);    // throws when it can't be understood

    Script(const Lines& lines, Client& client, const Clockwork& clockwork)
        : _lines(lines), _client(client), _clockwork(clockwork) {}
    void Run();
    void Hear(int command);

private:
    const Lines& _lines;
    Client& _client;
    const Clockwork& _clockwork;
    std::size_t _next = 0;
    int _awaited = 0;
    Clockwork::Alarm _pause;
};

}    // namespace standin
