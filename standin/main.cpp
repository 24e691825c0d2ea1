#include <charconv>
#include <csignal>
#include <cstdio>
#include <iostream>
#include <stdexcept>
#include <thread>
#include <vector>

#include "standin/game_server/game_server.h"

using namespace standin;

namespace {

const std::string Help = R"(standin [OPTION]...     a game server for one machine, until it is interrupted
  --port NUMBER         to listen on (47100); 0 takes any free one
  --seed NUMBER         the same one gives the same tiles
  --speed FACTOR        how many times faster its clocks run (1)
  --name TEXT           what people are called (Oyuncu)
  --chips NUMBER        what they have at first (1000000)
  --level NUMBER        theirs at first (10)
  --rooms NUMBER        (1)
  --computers NUMBER    how many computer players sit down with people, 0 to 3 (3)
  --secret TEXT         what a client must sign in with; without this, anything
  --deal WISH           random, win (one discard from winning), pairs (seven), okeys (both), short (a pile soon empty)
  --fault NAME          something that goes wrong from the start; more can be typed while it runs:
                        )" +
                         FaultNames() + R"(
  --raw FILE            sends the JSON lines of FILE and plays no game (standin/game_server/script.h)
  --print               shows every message
)";

struct UsageError : std::invalid_argument {
    using std::invalid_argument::invalid_argument;
};

DealWishes Wish(const std::string& name) {
    if (name == "random") return {};
    if (name == "win") return {.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60};
    if (name == "pairs") return {.hand = {0, 52, 15, 67, 30, 82, 45, 97, 8, 60, 23, 75, 38, 90}, .indicator = 49};
    if (name == "okeys") return {.hand = {5, 57}, .indicator = 4};
    if (name == "short") return {.pile = 4};
    throw UsageError("no such deal: " + name);
}

Fault ReadFault(const std::string& name) {
    if (const auto fault = FaultNamed(name)) return *fault;
    throw UsageError("no such fault: " + name);
}

struct Arguments {
    GameServerOptions options{.port = 47100};
    std::vector<Fault> faults;
};

Arguments Read(const std::vector<std::string>& arguments) {
    Arguments result;
    GameServerOptions& options = result.options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        if (option == "--print") {
            options.prints = true;
            continue;
        }
        if (i + 1 == arguments.size()) throw UsageError("unknown, or without its value: " + option);
        const std::string& value = arguments[++i];
        const auto number = [&](std::int64_t from, std::int64_t to) {
            std::int64_t number = 0;
            const char* const end = value.data() + value.size();
            const auto [stop, error] = std::from_chars(value.data(), end, number);
            if (error != std::errc() || stop != end || number < from || number > to)
                throw UsageError(option + " can't be " + value);
            return number;
        };
        if (option == "--port") options.port = static_cast<int>(number(0, 65535));
        else if (option == "--seed") options.seed = number(0, INT64_MAX);
        else if (option == "--speed") options.timeFactor = static_cast<double>(number(1, 1000));
        else if (option == "--name") options.name = value;
        else if (option == "--chips") options.chips = number(0, INT64_MAX / 1000);
        else if (option == "--level") options.level = static_cast<int>(number(1, 1000));
        else if (option == "--rooms") options.rooms = static_cast<int>(number(1, 5));
        else if (option == "--computers") options.computerPlayers = static_cast<int>(number(0, 3));
        else if (option == "--secret") options.secret = value;
        else if (option == "--deal") options.deal = Wish(value);
        else if (option == "--fault") result.faults.push_back(ReadFault(value));
        else if (option == "--raw") options.script = value;
        else throw UsageError("unknown: " + option);
    }
    return result;
}

}    // namespace

int main(int count, char** given) try {
    const std::vector<std::string> arguments(given + 1, given + count);
    if (arguments == std::vector<std::string>{"--help"}) return std::fputs(Help.c_str(), stdout), 0;
    const Arguments read = Read(arguments);

    sigset_t ends;    // blocked before there are other threads
    sigemptyset(&ends);
    for (const int signal : {SIGINT, SIGTERM}) sigaddset(&ends, signal);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    GameServer server(read.options);
    for (const Fault fault : read.faults) server.Do(fault);
    std::printf("Listening on 127.0.0.1:%d\n", server.Port());
    std::fflush(stdout);
    std::thread([&server] {
        for (std::string line; std::getline(std::cin, line);) {
            if (const auto fault = FaultNamed(line)) server.Do(*fault);
            else std::fprintf(stderr, "There are: %s\n", FaultNames().c_str());
        }
    }).detach();
    int signal = 0;
    sigwait(&ends, &signal);
    std::_Exit(0);    // a thread may still read what is typed
} catch (const UsageError& error) {
    std::fprintf(stderr, "%s (--help lists everything)\n", error.what());
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
