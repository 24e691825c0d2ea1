/*
 * Tells the client whether it must update, and signs players in. `SignIn` checks the request's
 * hash, finds or opens the account, turns away a closed one and only then starts a login in the
 * book. Its answer carries the game server's address and the web token by which
 * `Office::ForSignedIn` later knows the player.
 */
#include <nlohmann/json.hpp>

#include "standin/backend/office.h"
#include "standin/social/facebook_token.h"

namespace standin {
namespace {

WebAnswer LoginRefusal(const char* error, const char* message) {
    return WebAnswer::Of({{"status", false}, {"error", error}, {"message", message}});
}

// The stand-in can't ask Facebook or Apple, so any token of theirs is good. Facebook's may hold the player's name.
Account* WhoSignsIn(Book& book, const WebRequest& request) {
    const std::string type = request.Value("login_type"), identity = request.Value("identity_token"),
                      facebookToken = request.Value("access_token");
    const std::int64_t id = request.Number("uid").value_or(0);
    // The prefixes keep a guest and an Apple player on the same device apart. Both accounts hang
    // on the device id, and the Apple token only has to be there.
    if (type == "guest") return &book.OpenGuest("device " + request.Value("device_id"));
    if (type == "apple" && !identity.empty()) return &book.OpenGuest("apple " + request.Value("device_id"));
    if (type != "facebook" || id <= 0 || facebookToken.empty()) return nullptr;
    Account& account = book.Open(id);
    // A token without a name leaves the account's name as it was.
    if (const std::string name = NameIn(facebookToken); !name.empty()) account.name = name;
    return &account;
}

// Calls the neighbour for a session, so `SignIn` uses it only after its last refusal. An app id
// that isn't a whole number is sent as 1.
Json KitMembers(Office& office, const Account& account) {
    const std::string address = office.server.Address();
    return {{"app_id", WholeNumber(office.neighbours.kitAppId).value_or(1)},
            {"kesh", account.kesh},
            {"keshtoken", office.neighbours.openKitSession(account.kesh)},
            {"cs_site_url", address + "/support"},
            {"privacy_site_url", address + "/privacy/"},
            {"pin_generate_url", ""}};
}

WebAnswer SignIn(Office& office, const WebRequest& request) {
    const std::string deviceId = request.Value("device_id");
    if (deviceId.empty() || !Office::IsSigned(request, deviceId + office.Salt("LoginSalt")))
        return LoginRefusal("invalid_hash", "The hash is wrong");
    // Counted before `WhoSignsIn`, which may add an account: a higher count afterwards is what
    // makes the player new.
    const std::size_t accountsBefore = office.book.Accounts().size();
    const Account* const account = WhoSignsIn(office.book, request);
    if (!account) return LoginRefusal("invalid_login", "This way of signing in is unknown, or its token is missing");
    // Must come before the book's `SignIn`, so that a closed account gets neither a hash nor a web
    // token. Any other standing signs in, but `can_auth` is true only for a good one.
    if (account->standing == Standing::Refused) return LoginRefusal("banned", "This account is closed");

    const Login& login = office.book.SignIn(*account, deviceId);
    const GameServerAddress& game = office.options.gameServer;
    return WebAnswer::Of({{"status", true},
                          {"hash", game.secret.empty() ? login.hash : game.secret},
                          {"web_token", login.webToken},
                          {"servers", {{"url", ""}, {"hosts", {game.host}}, {"ports", {game.port}}}},
                          {"user", {{"uid", account->id}}},
                          {"is_new_user", office.book.Accounts().size() > accountsBefore},
                          {"vantor", KitMembers(office, *account)},
                          {"gdpr",
                           {{"can_auth", account->standing == Standing::Good},
                            {"enabled", true},
                            {"current_status", account->standing},
                            {"popup_url", office.server.Address() + "/privacy/"}}},
                          {"rateUsActive", office.options.asksForRating}});
}

WebAnswer ForcedUpdate(Office& office, const WebRequest&) {
    return WebAnswer::Of({{"update_required", office.options.requiresUpdate}});
}

}    // namespace

// Both handlers take no account, which selects the open `Route`: a client has no web token before
// it signs in.
void OpenLoginDesk(Office& office) {
    office.Route("GET", "forcedupdate", ForcedUpdate);
    office.Route("POST", "mobile_login.php", SignIn);
}

}    // namespace standin
