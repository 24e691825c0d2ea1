#pragma once
#include <functional>
#include <map>
#include <random>
#include <string>

#include "standin/backend/backend_options.h"
#include "standin/book/book.h"
#include "standin/web/web_server.h"

namespace standin {

// The other servers, as the backend needs them.
struct Neighbours {
    std::function<void(std::int64_t id)> pushBalance;
    std::function<std::string(std::int64_t kesh)> openKitSession;
    std::string kitAppId;
};

// What the backend's end points share. They are grouped in desks, a file each, and run under the book's lock.
class Office {
public:
    using OpenHandler = WebAnswer (*)(Office&, const WebRequest&);
    using Handler = WebAnswer (*)(Office&, const WebRequest&, Account&);

    Office(Book& book, BackendOptions options, Neighbours neighbours, std::uint64_t seed);

    void Route(std::string method, std::string path, OpenHandler handler);
    void Route(std::string method, std::string path,
               Handler handler);    // only for requests of a signed-in player that name no other uid
    WebAnswer ForSignedIn(const WebRequest& request, Handler handler);

    const std::string& Salt(const std::string& name) const { return _salts.at(name); }
    const std::map<std::string, std::string>& Salts() const { return _salts; }
    static bool IsSigned(const WebRequest& request, const std::string& text);
    static WebAnswer WrongSignature() { return WebAnswer::Text(403, "The hash is wrong"); }

    // A token that stands for one claim: the one with this serial number, offered at that time.
    std::string Grant(const Account& account, const std::string& kind, std::int64_t serial, std::int64_t time) const;

    // Also pushes the new balance.
    void Credit(Account& account, Currency currency, std::int64_t amount, std::string reason);

    Book& book;
    BackendOptions options;
    const Neighbours neighbours;
    const std::int64_t openedAt;    // Unix seconds
    std::mt19937_64 random;

private:
    const std::string _grantKey;
    std::map<std::string, std::string> _salts;    // by their names in the deployment

public:
    WebServer server;
};

void OpenDesks(Office& office);
void OpenLoginDesk(Office& office);
void OpenStoreDesk(Office& office);
void OpenAdsDesk(Office& office);
void OpenDailyBonusDesk(Office& office);
void OpenWheelDesk(Office& office);
void OpenClubDesk(Office& office);
void OpenRewardsDesk(Office& office);
void OpenSupportDesk(Office& office);

// For the store desk, when a purchase brings them.
void AddSpin(Office& office, Account& account, bool isSuper, int segment);
void EarnClubPoints(Office& office, Account& account, const Product& product, std::int64_t chips);

}    // namespace standin
