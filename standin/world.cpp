/*
 * Sets up a whole world of servers around one book of accounts and one clockwork, and gives the
 * means to lead a client to it, change it and step it. Servers builds them all, opens the first
 * accounts and adds the routes; Deployment then gathers the addresses and tokens a client needs.
 * Methods that read or change the book hold the clockwork's lock, which the servers' handlers
 * share. Step, Settle and Halt use the stillness to keep the client's frames and the servers from
 * racing.
 */
#include "standin/world.h"

#include <nlohmann/json.hpp>

#include "engine/assets/deployment.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/storage/files.h"
#include "shell/utils/Util.h"
#include "standin/backend/office.h"
#include "standin/social/facebook_sdk.h"
#include "standin/web/pictures.h"
#include "standin/wire/stillness.h"

namespace standin {
namespace {

// Links the owner and the friends both ways. If the owner's account is in the book already,
// nothing is touched.
void OpenFacebookAccounts(Book& book) {
    const FacebookSdk::State facebook;
    if (book.Find(facebook.account.id)) return;
    constexpr std::int64_t hour = 3'600'000;
    // Used again after more calls to Open, so it relies on Open leaving earlier accounts in place.
    Account& owner = book.Open(facebook.account.id);
    owner.name = facebook.account.Name();
    std::int64_t away = hour / 2;
    for (const FacebookSdk::Person& person : facebook.friends) {
        Account& other = book.Open(person.id);
        other.name = Tessaro::Util::NameFormat(person.Name());
        // In milliseconds, five times as far back for each friend: 2.5 hours, then 12.5, then
        // 62.5.
        other.lastSeenAt -= away *= 5;
        other.createdAt = other.lastSeenAt;
        other.friends = other.facebookFriends = {owner.id};
        owner.friends.insert(other.id);
        // Counts the friends linked so far: the first gets level 7 and 87,500 chips, the second
        // level 14 and 175,000.
        other.level = 7 * static_cast<int>(owner.friends.size());
        other.chips = other.level * 12'500;
    }
    // Copied after the loop, when the set is complete.
    owner.facebookFriends = owner.friends;
}

WebAnswer CollectLogLine(const WebRequest& request) {
    // Json::accept only checks the syntax and doesn't throw, so a broken body is answered here
    // with a 400.
    return Json::accept(request.body) ? WebAnswer{.body = "{}"} : WebAnswer::Text(400, "The body is no JSON");
}

}    // namespace

WorldOptions WorldOptions::Calm() {
    // Starts from the defaults, so whatever isn't named below, such as chips and rooms, stays as
    // it is there.
    WorldOptions options;
    options.game.isLively = false;
    options.game.temper = Temper::Agreeable;
    options.backend.asksForRating = options.backend.hasDailyBonus = options.backend.campaigns.autoCampaign = false;
    options.experimentsFile.clear();
    return options;
}

// Each server uses only those before it.
struct World::Servers {
    // Members are built in the order of their declaration, not of this list. The backend's
    // callbacks reach game and kit, and kit's app id is read at once, so both must stay declared
    // before backend.
    explicit Servers(const WorldOptions& options)
        : book(clockwork, options.game.Newcomer(), options.bookFile)
        , game(options.game, book)
        , kit({.experimentsFile = options.experimentsFile}, clockwork)
        , backend(book, options.backend,
                  {.pushBalance = [this](std::int64_t id) { game.PushBalance(id); },
                   .openKitSession = [this](std::int64_t kesh) { return OpenKitSession(kesh); },
                   .kitAppId = kit.AppId()},
                  options.game.seed) {
        // The servers listen already, so without the lock a request could meet half-made routes
        // and accounts.
        const auto lock = clockwork.Lock();
        // Only a port of 0 is replaced; one given in the options is kept.
        if (!backend.options.gameServer.port) backend.options.gameServer.port = game.Port();
        OpenFacebookAccounts(book);
        OpenDesks(backend);
        logCollector.Route("POST", "receiver/v1/http/" + collectorToken, CollectLogLine);
        RoutePictures(pictures, pictureToken);
    }

    std::string OpenKitSession(std::int64_t kesh) {
        // Both the PIN and the session are noted, so that World::Secrets can list them. Opening a
        // session again for the same id adds further entries.
        kitSecrets.push_back(kit.PinOf(kesh));
        return kitSecrets.emplace_back(kit.OpenSession(kesh));
    }

    const std::string collectorToken = engine::DeploymentValue("LogCollectorToken");
    const std::string pictureToken = engine::DeploymentValue("FacebookAppToken");
    // Filled by the backend's callback, so it is declared before backend and outlives it.
    std::vector<std::string> kitSecrets;
    const Clockwork clockwork;
    Book book;
    GameServer game;
    KitBackend kit;
    Office backend;
    WebServer logCollector{clockwork}, pictures{clockwork};
    // Holds pointers to the servers above, so it is declared after them and destroyed first. A new
    // server must be added to this list, or Settle won't wait for its traffic.
    Stillness stillness{
        clockwork,
        {&game.Sockets(), &kit.Web().Lines(), &backend.server.Lines(), &logCollector.Lines(), &pictures.Lines()}};
};

World::World(WorldOptions options) : _servers(std::make_unique<Servers>(options)) {}

World::~World() = default;

std::map<std::string, std::string> World::Deployment() const {
    std::map<std::string, std::string> members = _servers->backend.Salts();
    const std::string backend = _servers->backend.server.Address();
    // insert doesn't overwrite, so a salt of the same name would win over the value given here.
    members.insert({{"ProdWebServerBaseUrl", backend},
                    {"DevWebServerBaseUrl", backend},
                    {"PrivacyPortalUrl", backend + "/privacy"},
                    {"ServicesBaseUrl", _servers->kit.Address()},
                    {"ProdVantorAppId", _servers->kit.AppId()},
                    {"LogCollectorUrl", _servers->logCollector.Address()},
                    {"LogCollectorToken", _servers->collectorToken},
                    {"PictureUrl", _servers->pictures.Address()},
                    {"FacebookAppToken", _servers->pictureToken}});
    return members;
}

void World::Deploy() const {
    for (const auto& [name, value] : Deployment()) engine::SetDeploymentValue(name, value);
}

void World::WriteDeployment(const std::string& file) const {
    engine::files::Replace(file, Json(Deployment()).dump(4) + "\n");
}

GameServer& World::Game() { return _servers->game; }
KitBackend& World::Kit() { return _servers->kit; }
WebServer& World::Backend() { return _servers->backend.server; }
WebServer& World::LogCollector() { return _servers->logCollector; }
WebServer& World::Pictures() { return _servers->pictures; }

void World::ChangeBackend(const std::function<void(BackendOptions&)>& change) {
    const auto lock = _servers->clockwork.Lock();
    // Runs under the lock, so a request handler sees all of the change or none of it.
    change(_servers->backend.options);
}

void World::ChangeAccount(std::int64_t id, const std::function<void(Account&)>& change) {
    const auto lock = _servers->clockwork.Lock();
    // If the change throws, Save is skipped, but what it did to the account so far remains in the
    // book.
    change(_servers->book.Open(id));
    _servers->book.Save();
}

void World::ChangeEverybody(const std::function<void(Account&)>& change) {
    const auto lock = _servers->clockwork.Lock();
    // The newcomer is changed as well, which is how later accounts get it. With 3 people the
    // function is called 4 times, so it shouldn't count on one call per account.
    change(_servers->book.newcomer);
    for (auto& [id, account] : _servers->book.Accounts())
        if (!account.IsComputer()) change(account);
    _servers->book.Save();
}

void World::RewardOffer(std::int64_t id, Currency currency, std::int64_t amount) {
    // Adds to what is already waiting: 50 and then 20 make 70. Any currency but diamonds counts as
    // chips.
    ChangeAccount(id, [&](Account& account) {
        (currency == Currency::Diamonds ? account.offerWallDiamonds : account.offerWallChips) += amount;
    });
}

void World::Save() {
    const auto lock = _servers->clockwork.Lock();
    _servers->book.Save();
}

Account World::AccountOf(std::int64_t id) const {
    const auto lock = _servers->clockwork.Lock();
    // Uses at, not Open, so that asking for an unknown id doesn't make an account.
    return _servers->book.Accounts().at(id);
}

std::vector<std::int64_t> World::SignedIn() const {
    const auto lock = _servers->clockwork.Lock();
    std::vector<std::int64_t> ids;
    for (const auto& [id, account] : _servers->book.Accounts())
        if (_servers->book.LoginOf(id)) ids.push_back(id);
    return ids;
}

std::vector<LedgerEntry> World::Ledger(const std::string& reason) const {
    const auto lock = _servers->clockwork.Lock();
    std::vector<LedgerEntry> entries = _servers->book.Ledger();
    // Filters the copy, so the book's own ledger stays whole.
    std::erase_if(entries, [&](const LedgerEntry& entry) { return !reason.empty() && entry.reason != reason; });
    return entries;
}

std::vector<std::string> World::Secrets() const {
    const auto lock = _servers->clockwork.Lock();
    std::vector<std::string> secrets = _servers->book.IssuedSecrets();
    // The secrets are gathered by hand from each place that keeps some, so a new kind has to be
    // added here too.
    secrets.insert(secrets.end(), _servers->kitSecrets.begin(), _servers->kitSecrets.end());
    secrets.insert(secrets.end(), {_servers->collectorToken, _servers->pictureToken});
    for (const auto& [name, salt] : _servers->backend.Salts()) secrets.push_back(salt);
    return secrets;
}

void World::ForgetPast() {
    // Held over all the servers, so no request slips in between. The lock is recursive, so calls
    // below may take it again. kitSecrets is left alone, and Secrets still lists earlier sessions.
    const auto lock = _servers->clockwork.Lock();
    for (WebServer* server : {&Backend(), &LogCollector(), &Pictures(), &Kit().Web()}) server->ForgetPast();
    Kit().ForgetRecords();
    _servers->book.ForgetLedger();
}

void World::Settle() {
    _servers->stillness.Settle([] { engine::StepFrame(0); });
}

void World::Step(double seconds) {
    Settle();
    // By now the earlier traffic has been handled at the old time, so timers that fall due here
    // don't mix with it. A clock that isn't in hand is not moved.
    if (engine::clock.IsInHand()) engine::clock.Advance(seconds);
    _servers->stillness.AwaitWires();    // so that this frame always handles what the servers' timers have sent
    engine::RunFrame(seconds);
    Settle();
}

// Without the wait a timer's call could block on the lock in the thread pool, for which each frame waits.
std::unique_lock<std::recursive_mutex> World::Halt() {
    _servers->stillness.AwaitWires();
    return _servers->clockwork.Lock();
}

}    // namespace standin
