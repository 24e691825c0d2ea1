#include "standin/switches.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace standin {
namespace {

// A plain function pointer is enough, as no lambda in the tables captures anything, and it lets
// the tables be constexpr.
template <class Target> struct Switch {
    std::string_view name;
    void (*change)(Target&);
};

// "sub-package" assigns the whole of campaigns, so it resets a "chip-offer" thrown before it; in
// the other order both hold.
constexpr Switch<BackendOptions> BackendSwitches[] = {
    {"forced-update", [](BackendOptions& backend) { backend.requiresUpdate = true; }},
    {"welcome-gift", [](BackendOptions& backend) { backend.announcesWelcome = true; }},
    {"republic-day", [](BackendOptions& backend) { backend.announcesRepublicDay = true; }},
    {"chip-offer", [](BackendOptions& backend) { backend.campaigns.chipOffer = true; }},
    {"sub-package", [](BackendOptions& backend) { backend.campaigns = {.autoCampaign = false, .subPackage = true}; }},
    {"double-wheels", [](BackendOptions& backend) { backend.wheels.isDouble = true; }},
    {"no-super-wheels", [](BackendOptions& backend) { backend.wheels.hasSuperWheels = false; }},
    {"interstitials", [](BackendOptions& backend) { backend.interstitials.emplace(); }},
    {"fraud-warning", [](BackendOptions& backend) { backend.fraudAnswer = "0"; }},
    {"purchase-limit", [](BackendOptions& backend) { backend.fraudAnswer = "1800"; }},
};

// Rows that add can be thrown again: two "offer-wall-reward" give 10000 chips and 20 diamonds.
// "almost-elite" replaces the whole club, so it goes before "end-of-month", which then makes 990 +
// 400 = 1390 points and sets the month back by one.
constexpr Switch<Account> AccountSwitches[] = {
    {"suspended", [](Account& account) { account.standing = Standing::Suspended; }},
    {"deleted", [](Account& account) { account.standing = Standing::Deleted; }},
    {"banned", [](Account& account) { account.ban = Ban::Temporary; }},
    {"pardon", [](Account& account) { account.standing = Standing::Good, account.ban = Ban::None; }},
    {"new-terms", [](Account& account) { account.terms = TermsToAccept::Mandatory; }},
    {"seventh-day", [](Account& account) { account.SetDailyBonusDay(7); }},
    {"offer-wall-reward", [](Account& account) { account.offerWallChips += 5000, account.offerWallDiamonds += 10; }},
    {"invitee",
     [](Account& account) { account.invitees = {{.id = -1, .name = "Ayşe K.", .level = 4, .reward = 25'000}}; }},
    {"almost-elite", [](Account& account) { account.club = {.points = 990, .totalPoints = 990}; }},
    {"end-of-month", [](Account& account) { account.club.points += 400, account.club.month = ThisMonth() - 1; }},
};

struct Player {
    GameServer& server;
    std::int64_t id;
};

constexpr Switch<Player> PlayerSwitches[] = {
    {"invitation", [](Player& player) { player.server.InviteFromSomeTable(player.id); }},
    {"friend-request", [](Player& player) { player.server.AskToBeFriends(player.id); }},
    {"win", [](Player& player) { player.server.DecideGame(player.id, Outcome::Win); }},
    {"lose", [](Player& player) { player.server.DecideGame(player.id, Outcome::Loss); }},
    {"draw", [](Player& player) { player.server.DecideGame(player.id, Outcome::Draw); }},
    {"level-up", [](Player& player) { player.server.RaiseLevel(player.id); }},
    {"chat-ban", [](Player& player) { player.server.SetBan(player.id, Ban::Chat); }},
    {"permanent-ban", [](Player& player) { player.server.SetBan(player.id, Ban::Permanent); }},
};

// Both "fail" and "mend" go through this list, so a server added here is covered by both.
std::vector<WebServer*> WebServersOf(World& world) {
    return {&world.Backend(), &world.Kit().Web(), &world.LogCollector(), &world.Pictures()};
}

void MendWeb(World& world) {
    for (WebServer* server : WebServersOf(world)) server->Mend();
}

constexpr Switch<World> WorldSwitches[] = {
    {"full-pot", [](World& world) { world.Game().SetFullPot(3600); }},
    {"end-tournament", [](World& world) { world.Game().EndTournament(); }},
    {"start-tournament", [](World& world) { world.Game().StartTournament(); }},
    {"expire-sessions", [](World& world) { world.Kit().ExpireSessions(); }},
    {"mend", MendWeb},
};

// Null when the table has no such name, which lets ThrowSwitch go on to the next table.
template <class Target, std::size_t Count>
auto ChangeNamed(const Switch<Target> (&switches)[Count], std::string_view name) {
    const auto found = std::ranges::find(switches, name, &Switch<Target>::name);
    return found == std::end(switches) ? nullptr : found->change;
}

template <class Target, std::size_t Count> std::string NamesOf(const Switch<Target> (&switches)[Count]) {
    std::string names;
    for (const auto& each : switches) names += (names.empty() ? "" : ", ") + std::string(each.name);
    return names;
}

void FailWeb(World& world, const std::string& path, const std::string& faultName) {
    const auto fault = WebFaultNamed(faultName);
    // Thrown before the loop, so a misspelt fault leaves every server as it was.
    if (!fault) throw std::invalid_argument("a web fault is one of " + WebFaultNames());
    for (WebServer* server : WebServersOf(world)) server->Fail(path, *fault);
}

// Breaks the text at blanks into lines of at most 100 characters, unless one word alone is too
// long.
std::string Paragraph(const std::string& title, const std::string& text) {
    constexpr std::size_t width = 100;
    std::string lines = "  " + title + ":\n", line = "   ";
    std::istringstream words(text);
    // The test leaves out the blank that is added with the word: a line of 95 takes a word of 4
    // and is then 100 long, while a word of 5 goes to the next line.
    for (std::string word; words >> word; line += " " + word)
        if (line.size() + word.size() >= width) lines += std::exchange(line, "   ") + "\n";
    return lines + line + "\n";
}

}    // namespace

void ThrowSwitch(World& world, const std::string& line) {
    // Words that are missing stay empty, so "fail" without a fault is refused by FailWeb; words
    // after the third are ignored.
    std::string name, path, fault;
    std::istringstream(line) >> name >> path >> fault;
    if (name == "fail") return FailWeb(world, path, fault);
    if (const auto change = ChangeNamed(BackendSwitches, name)) return world.ChangeBackend(change);
    if (const auto change = ChangeNamed(AccountSwitches, name)) return world.ChangeEverybody(change);
    if (const auto change = ChangeNamed(WorldSwitches, name)) return change(world);
    if (const auto gameFault = FaultNamed(name)) return world.Game().Do(*gameFault);
    const auto change = ChangeNamed(PlayerSwitches, name);
    // Checked before the loop, so a wrong name is reported even while nobody is signed in.
    if (!change) throw std::invalid_argument("no such switch: " + name);
    for (const std::int64_t id : world.SignedIn()) {
        Player player{world.Game(), id};
        change(player);
    }
}

std::string SwitchesHelp() {
    return Paragraph("what the backend offers", NamesOf(BackendSwitches)) +
           Paragraph("for every account, seen at its next sign-in", NamesOf(AccountSwitches)) +
           Paragraph("for everybody who has signed in, so to be typed and not given at the start",
                     NamesOf(PlayerSwitches)) +
           Paragraph("for the whole world", NamesOf(WorldSwitches)) +
           Paragraph("faults of the game server", FaultNames()) +
           Paragraph("fail PATH FAULT, until mend; PATH as mobile_login.php, or * for all", WebFaultNames());
}

}    // namespace standin
