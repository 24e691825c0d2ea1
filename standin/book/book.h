#pragma once
#include <map>
#include <string>
#include <vector>

#include "standin/book/book_file.h"
#include "standin/wire/clockwork.h"

namespace standin {

// A charge or a credit.
struct LedgerEntry {
    std::int64_t account = 0;
    Currency currency = Currency::Chips;
    std::int64_t amount = 0;    // below 0: a charge. Money counts millionths of a lira
    std::string reason;         // as "purchase", "daily-bonus", "wheel", "stake"

    bool operator==(const LedgerEntry&) const = default;
};

// The secrets of an account's last web login. They are never stored.
struct Login {
    std::string deviceId, hash, webToken;
};

// The one book of accounts that the backend and the game server share. Needs the clockwork's lock, but not to make or
// destroy it.
class Book {
public:
    static constexpr std::int64_t FirstGuest = -1001;

    // Without a file nothing is saved. Throws when the file is damaged, rather than write over it.
    Book(Clockwork clockwork, Account newcomer, std::string file = "");
    Book(const Book&) = delete;
    ~Book();

    const Clockwork& Time() const { return _clockwork; }

    // Pointers to accounts stay valid for the life of the book.
    Account* Find(std::int64_t id);
    Account& Open(std::int64_t id);                     // makes it when there is none
    Account& OpenGuest(const std::string& loginKey);    // the same key, the same account
    std::map<std::int64_t, Account>& Accounts() { return _pages.accounts; }
    bool Spend(const std::string& what);    // an order or code that counts once; false when it was spent before

    const Login& SignIn(const Account& account, std::string deviceId);    // ends the account's previous login
    const Login* LoginOf(std::int64_t id) const;
    Account* FindByWebToken(const std::string& token);
    Account* FindByKesh(std::int64_t kesh);                                             // never a computer player
    const std::vector<std::string>& IssuedSecrets() const { return _issuedSecrets; }    // of all logins since the start

    void Post(Account& account, Currency currency, std::int64_t amount, std::string reason);    // changes his purse
    const std::vector<LedgerEntry>& Ledger() const { return _ledger; }    // of people, since the start
    void ForgetLedger() { _ledger = {}; }

    void Save();        // when something changed
    void SaveSoon();    // once what is being handled is done

    Account newcomer;    // what a person's account begins as

private:
    const Clockwork _clockwork;
    const std::string _file;
    BookPages _pages;
    std::string _saved;
    std::map<std::int64_t, Login> _logins;
    std::vector<std::string> _issuedSecrets;
    std::vector<LedgerEntry> _ledger;
    Clockwork::Alarm _saving;
};

}    // namespace standin
