#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "standin/backend/backend_options.h"
#include "standin/book/book.h"
#include "standin/game_server/game_server.h"
#include "standin/kit_backend/kit_backend.h"
#include "standin/web/web_server.h"

namespace standin {

// The defaults make a pleasant first evening: a daily bonus, the wheel, one offer, and rooms with life in them.
struct WorldOptions {
    // The seed is that of the whole world; name, chips and level are those of a newcomer.
    GameServerOptions game{.chips = 100'000,
                           .rooms = GameServerOptions::MostRooms,
                           .areAbsentMinded = true,
                           .isLively = true,
                           .temper = Temper::Moody};
    BackendOptions backend = {};    // without a port in `gameServer`, clients get this world's game server
    std::string experimentsFile = "standin/experiments.json";    // empty: none
    std::string bookFile = {};                                   // where the accounts are saved; empty: nowhere

    static WorldOptions Calm();    // for tests: nothing pops up and nobody invites unless a test asks for it
};

// All that a client talks to, on this machine and over one book of accounts: the game server, the backend, the kit's
// backend, the log collector and the pictures. It goes by engine::clock. Any thread, unless said otherwise.
//
//     World world(WorldOptions::Calm());
//     world.Deploy();
//     world.ChangeAccount(World::FirstGuest, [](Account& guest) { guest.terms = TermsToAccept::Mandatory; });
//     world.Backend().Fail("dailybonus", WebFault::Hanging());
//     ... start the client ...
//     world.Step(1. / 30);
class World {
public:
    static constexpr std::int64_t FirstGuest = Book::FirstGuest;

    explicit World(WorldOptions options = {});    // all servers listen when it returns; throws when one can't
    World(const World&) = delete;
    ~World();

    // The members of deployment.json that lead a client here. Salts and tokens are those that were deployed when the
    // world was made.
    std::map<std::string, std::string> Deployment() const;
    void Deploy() const;                                    // for the client in this process
    void WriteDeployment(const std::string& file) const;    // for a client in another process

    GameServer& Game();
    KitBackend& Kit();
    // To set faults, and to read what was sent: also feedback, reports and uploads (to "uploads/log" or
    // "uploads/screenshot").
    WebServer& Backend();
    WebServer& LogCollector();
    WebServer& Pictures();

    // No client is told of these changes. It sees them when it next asks.
    void ChangeBackend(const std::function<void(BackendOptions&)>& change);
    // Makes the account if there is none.
    void ChangeAccount(std::int64_t id, const std::function<void(Account&)>& change);
    void ChangeEverybody(const std::function<void(Account&)>& change);    // all people's accounts, and later ones
    // As if the offer wall reported a reward. It is paid with the client's next status request.
    void RewardOffer(std::int64_t id, Currency currency, std::int64_t amount);
    void Save();    // for a program that ends without destroying the world

    Account AccountOf(std::int64_t id) const;                                 // throws when there is none
    std::vector<std::int64_t> SignedIn() const;                               // who has had a web login
    std::vector<LedgerEntry> Ledger(const std::string& reason = "") const;    // all, or those of one reason
    std::vector<std::string> Secrets() const;    // every hash, token, salt and PIN so far: none may reach a log

    void ForgetPast();    // the requests, records and ledger, which are kept only to be looked at

    // For tests that step the clock, on the main thread. Settle runs frames of zero seconds until nothing is under way
    // between the client and the world, but for answers that a fault holds back. Without traffic it runs none.
    void Settle();
    void Step(double seconds);    // one frame, with a Settle before and after it
    // Waits until nothing is under way. The servers then stand still while the caller keeps the lock.
    [[nodiscard]] std::unique_lock<std::recursive_mutex> Halt();

private:
    struct Servers;
    std::unique_ptr<Servers> _servers;
};

}    // namespace standin
