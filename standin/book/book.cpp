#include "standin/book/book.h"

#include <algorithm>
#include <cstdio>

#include "engine/base/clock.h"
#include "engine/storage/files.h"
#include "standin/wire/digests.h"

namespace standin {

Book::Book(Clockwork clockwork, Account newcomer, std::string file)
    : newcomer(std::move(newcomer)), _clockwork(std::move(clockwork)), _file(std::move(file)) {
    if (_file.empty() || !engine::files::FileExists(_file)) return;
    _saved = engine::files::ReadText(_file);
    if (_saved.empty()) return;    // a power cut right after the first save may leave an empty file
    try {
        _pages = ReadBookPages(_saved);
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(_file + " is damaged; mend or delete it (" + error.what() + ")");
    }
}

Book::~Book() {
    const auto lock = _clockwork.Lock();
    Save();
}

Account* Book::Find(std::int64_t id) {
    const auto account = _pages.accounts.find(id);
    return account == _pages.accounts.end() ? nullptr : &account->second;
}

Account& Book::Open(std::int64_t id) {
    constexpr std::int64_t firstKesh = 5001;
    if (Account* const known = Find(id)) return *known;
    Account account = Account::IsComputerId(id) ? Account() : newcomer;
    account.id = id;
    account.createdAt = account.lastSeenAt = engine::clock.UnixMilliseconds();
    if (!account.IsComputer()) {
        const std::string number = std::to_string(id);
        // No space before the number, as the game shortens names of several words.
        if (id != 1) account.name += number.substr(id < 0);
        account.kesh = firstKesh;
        for (const auto& [otherId, other] : _pages.accounts) account.kesh = std::max(account.kesh, other.kesh + 1);
    }
    return _pages.accounts[id] = std::move(account);
}

Account& Book::OpenGuest(const std::string& loginKey) {
    for (auto& [id, account] : _pages.accounts)
        if (account.loginKey == loginKey) return account;
    std::int64_t id = FirstGuest;
    // An account without a key was prepared by a test for this guest.
    while (Find(id) && !Find(id)->loginKey.empty()) --id;
    Account& account = Open(id);
    account.loginKey = loginKey;
    return account;
}

bool Book::Spend(const std::string& what) { return _pages.spent.insert(what).second; }

const Login& Book::SignIn(const Account& account, std::string deviceId) {
    const Login& login = _logins[account.id] = {std::move(deviceId), NewSecret(), NewSecret()};
    _issuedSecrets.insert(_issuedSecrets.end(), {login.hash, login.webToken});
    return login;
}

const Login* Book::LoginOf(std::int64_t id) const {
    const auto login = _logins.find(id);
    return login == _logins.end() ? nullptr : &login->second;
}

Account* Book::FindByWebToken(const std::string& token) {
    for (const auto& [id, login] : _logins)
        if (login.webToken == token) return Find(id);
    return nullptr;
}

Account* Book::FindByKesh(std::int64_t kesh) {
    for (auto& [id, account] : _pages.accounts)
        if (account.kesh == kesh && !account.IsComputer()) return &account;
    return nullptr;
}

void Book::Post(Account& account, Currency currency, std::int64_t amount, std::string reason) {
    if (currency != Currency::Money) account.Purse(currency) += amount;
    if (account.IsComputer()) return;
    _ledger.push_back({account.id, currency, amount, std::move(reason)});
    SaveSoon();
}

void Book::Save() {
    _saving.Stop();
    if (_file.empty()) return;
    std::string text = WriteBookPages(_pages);
    if (text == _saved) return;
    try {
        engine::files::Replace(_file, text);
        _saved = std::move(text);
    } catch (const engine::FileError& error) { std::fprintf(stderr, "The accounts aren't saved: %s\n", error.what()); }
}

void Book::SaveSoon() {
    if (!_file.empty() && !_saving) _saving = _clockwork.After(0, [this] { Save(); });
}

}    // namespace standin
