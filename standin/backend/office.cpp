/*
 * Builds what the desks share and wraps their handlers for the web server. An open handler runs
 * for any request; the other kind first passes `ForSignedIn`, which finds the account by its
 * token. The wrappers also decide when the book is saved.
 */
#include "standin/backend/office.h"

#include "engine/assets/deployment.h"
#include "engine/base/clock.h"
#include "standin/wire/digests.h"

namespace standin {

// `server` is declared last in the class, so it is built last and destroyed first, while the
// members its handlers use still exist.
Office::Office(Book& book, BackendOptions options, Neighbours neighbours, std::uint64_t seed)
    : book(book)
    , options(std::move(options))
    , neighbours(std::move(neighbours))
    , openedAt(engine::clock.UnixSeconds())
    , random(seed)
    , _grantKey(NewSecret())
    , server(book.Time()) {
    // `Salt` throws for a name that isn't listed here, so a desk that needs another salt must add
    // it.
    for (const char* name : {"LoginSalt", "FraudCheckSalt", "PaymentInfoSalt", "LoyaltySalt", "FeedbackSalt",
                             "ReportSalt", "GiftByLinkSalt", "TapJoySdkKey"})
        _salts[name] = engine::DeploymentValue(name);
}

// What an answer reports is on the disk before the client hears it.
void Office::Route(std::string method, std::string path, OpenHandler handler) {
    server.Route(std::move(method), std::move(path), [this, handler](const WebRequest& request) {
        const WebAnswer answer = handler(*this, request);
        book.Save();
        return answer;
    });
}

void Office::Route(std::string method, std::string path, Handler handler) {
    server.Route(std::move(method), std::move(path), [this, handler](const WebRequest& request) {
        const WebAnswer answer = ForSignedIn(request, handler);
        // A GET handler that changes the account must ask for the save itself, as `Loyalty` does.
        if (request.method != "GET") book.Save();
        return answer;
    });
}

WebAnswer Office::ForSignedIn(const WebRequest& request, Handler handler) {
    Account* const account = book.FindByWebToken(request.Header("token"));
    if (!account) return WebAnswer::Text(401, "The token is missing or wrong");
    // A request may leave the uid out. One that isn't a number equals no id and is refused too.
    for (const char* name : {"uid", "myUserId"})
        if (!request.Value(name).empty() && request.Number(name) != account->id)
            return WebAnswer::Text(403, "The token is another player's");
    return handler(*this, request, *account);
}

bool Office::IsSigned(const WebRequest& request, const std::string& text) {
    return request.Value("hash") == Md5Hex(text);
}

std::string Office::Grant(const Account& account, const std::string& kind, std::int64_t serial,
                          std::int64_t time) const {
    // The slashes keep neighbouring numbers apart: serial 1 at time 23 differs from serial 12 at
    // time 3.
    return Md5Hex(std::to_string(account.id) + "/" + kind + "/" + std::to_string(serial) + "/" + std::to_string(time) +
                  "/" + _grantKey);
}

void Office::Credit(Account& account, Currency currency, std::int64_t amount, std::string reason) {
    // Posted first, so that the balance is already new when the neighbour is told.
    book.Post(account, currency, amount, std::move(reason));
    neighbours.pushBalance(account.id);
}

void OpenDesks(Office& office) {
    for (const auto open : {OpenLoginDesk, OpenStoreDesk, OpenAdsDesk, OpenDailyBonusDesk, OpenWheelDesk, OpenClubDesk,
                            OpenRewardsDesk, OpenSupportDesk})
        open(office);
}

}    // namespace standin
