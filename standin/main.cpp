/*
 * Turns the command line into Orders, builds the World from them and then sleeps until SIGINT or
 * SIGTERM arrives. Meanwhile a detached thread passes typed lines to ThrowSwitch, so the main
 * thread and the console share one World. The order in main matters: options are read before the
 * working folder changes, and signals are blocked before the World is made. A bad option or switch
 * at the start ends with status 2, any other std::exception with 1, and a signal with 0 after
 * saving.
 */
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <random>
#include <stdexcept>
#include <thread>
#include <vector>

#include "engine/assets/home_folder.h"
#include "standin/switches.h"
#include "standin/world.h"

using namespace standin;

namespace {

// Ends with the heading "Switches" because main prints SwitchesHelp() directly behind it. Defaults
// and ranges are written out by hand, so they have to follow changes in ReadOption and Read.
constexpr auto Help =
    R"(standin [OPTION]...       every server that a client talks to, on this machine, until it is interrupted
  --write-deployment FILE for `./play --deployment FILE` and `okey --deployment FILE`
  --accounts FILE         where the accounts last; without this they end with the program
  --experiments FILE      in place of standin/experiments.json
  --port NUMBER           of the game server (47100); 0 takes any free one
  --secret TEXT           opens the game server for any id, without a web login
  --seed NUMBER           the same one gives the same tiles and prizes; left out, each start has a new one
  --speed FACTOR          how many times faster games run (1)
  --name TEXT             what newcomers are called (Oyuncu)
  --chips NUMBER          what they have (100000)
  --level NUMBER          theirs (10)
  --rooms NUMBER          1 to 6 (6)
  --computers NUMBER      how many computer players sit down with people, 0 to 3 (3)
  --deal WISH             random, win (one discard from winning), pairs (seven), okeys (both), short (a pile soon empty)
  --calm                  no daily bonus, offer or experiment, and computer players who don't call
  --switch SWITCH         thrown from the start; more can be typed while it runs
  --print                 shows every message of the game server

Switches
)";
constexpr int UsualPort = 47100;

DealWishes Wish(const std::string& name) {
    if (name == "random") return {};
    // A tile's colour is tile % 52 / 13 and its number tile % 13 + 1. So this is 1 to 4 in colour
    // 0, 5 to 7 in colours 1 and 2, and the four 13s: 14 tiles, all in sets. Whatever is drawn
    // next can be the last tile.
    if (name == "win") return {.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60};
    // Twins are 52 apart, as 15 and 67.
    if (name == "pairs") return {.hand = {0, 52, 15, 67, 30, 82, 45, 97, 8, 60, 23, 75, 38, 90}, .indicator = 49};
    // Indicator 4 is the 5 of colour 0, which makes its 6 the okey: tiles 5 and 57.
    if (name == "okeys") return {.hand = {5, 57}, .indicator = 4};
    if (name == "short") return {.pile = 4};
    throw std::invalid_argument("no such deal: " + name);
}

// `world` is used up by the World's constructor; main carries out the other two afterwards.
struct Orders {
    WorldOptions world;
    std::string deploymentFile;
    std::vector<std::string> switches;
};

void ReadOption(Orders& orders, const std::string& option, const std::string& value) {
    GameServerOptions& game = orders.world.game;
    const auto path = [&] { return std::filesystem::absolute(value).string(); };    // the working folder will change
    // Both ends are allowed. The range is checked before a caller narrows the result to int, so
    // the casts below lose nothing.
    const auto number = [&](std::int64_t from, std::int64_t to) {
        const auto number = WholeNumber(value);
        if (!number || *number < from || *number > to) throw std::invalid_argument(option + " can't be " + value);
        return *number;
    };
    if (option == "--write-deployment") orders.deploymentFile = path();
    else if (option == "--accounts") orders.world.bookFile = path();
    else if (option == "--experiments") orders.world.experimentsFile = path();
    else if (option == "--port") game.port = static_cast<int>(number(0, 65535));
    else if (option == "--secret") game.secret = value;
    else if (option == "--seed") game.seed = number(0, INT64_MAX);
    else if (option == "--speed") game.timeFactor = static_cast<double>(number(1, 1000));
    else if (option == "--name") game.name = value;
    else if (option == "--chips") game.chips = number(0, INT64_MAX / 1000);
    else if (option == "--level") game.level = static_cast<int>(number(1, 1000));
    else if (option == "--rooms") game.rooms = static_cast<int>(number(1, GameServerOptions::MostRooms));
    else if (option == "--computers") game.computerPlayers = static_cast<int>(number(0, 3));
    else if (option == "--deal") game.deal = Wish(value);
    else if (option == "--switch") orders.switches.push_back(value);
    else throw std::invalid_argument("unknown: " + option);
}

// The two options without a value are taken out first, so that the rest can be read as pairs of
// name and value.
Orders Read(std::vector<std::string> words) {
    Orders orders;
    // This replaces all world options at once, so it has to come before anything is set in them.
    if (std::erase(words, "--calm")) orders.world = WorldOptions::Calm();
    orders.world.game.prints = std::erase(words, "--print") > 0;
    // Port and seed are set before the loop, which lets --port and --seed override them.
    orders.world.game.port = UsualPort;
    orders.world.game.seed = std::random_device()();
    for (std::size_t i = 0; i < words.size(); i += 2) {
        // An odd number of words leaves a name without a value: "--port" alone fails here and not
        // by reading past the end.
        if (i + 1 == words.size()) throw std::invalid_argument("unknown, or without its value: " + words[i]);
        ReadOption(orders, words[i], words[i + 1]);
    }
    return orders;
}

// Returns at the end of input, and the servers run on without a console. A switch has to report a
// bad line as std::invalid_argument, since any other exception would leave the thread and end the
// program.
void ListenToConsole(World& world) {
    for (std::string line; std::getline(std::cin, line);) {
        try {
            ThrowSwitch(world, line);
        } catch (const std::invalid_argument& error) {
            std::fprintf(stderr, "%s\n%s", error.what(), SwitchesHelp().c_str());
        }
    }
}

}    // namespace

int main(int count, char** given) try {
    const std::vector<std::string> words(given + 1, given + count);
    if (words == std::vector<std::string>{"--help"}) return std::printf("%s%s", Help, SwitchesHelp().c_str()), 0;
    const Orders orders = Read(words);
    engine::EnterHomeFolder();

    // Threads inherit the mask. One that lacked it could receive SIGINT with its default action,
    // which would end the process before Save().
    sigset_t ends;    // blocked before there are other threads
    sigemptyset(&ends);
    for (const int signal : {SIGINT, SIGTERM}) sigaddset(&ends, signal);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    World world(orders.world);
    for (const std::string& line : orders.switches) ThrowSwitch(world, line);
    if (!orders.deploymentFile.empty()) world.WriteDeployment(orders.deploymentFile);
    std::printf("Listening on 127.0.0.1:%d, the backend on %s\n", world.Game().Port(),
                world.Backend().Address().c_str());
    // Output to a pipe is buffered, so a script waiting for this line wouldn't see it without the
    // flush.
    std::fflush(stdout);
    // Detached, because a thread blocked in getline couldn't be joined. It uses `world` from this
    // stack frame, so main must not return normally while it runs.
    std::thread(ListenToConsole, std::ref(world)).detach();
    int signal = 0;
    sigwait(&ends, &signal);
    world.Save();
    // No destructors run from here on, so whatever shall last must have been written by Save().
    std::_Exit(0);    // a thread may still read what is typed
} catch (const std::invalid_argument& error) {
    // std::invalid_argument is also a std::exception, so this handler has to stand before the
    // general one.
    std::fprintf(stderr, "%s (--help lists everything)\n", error.what());
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
