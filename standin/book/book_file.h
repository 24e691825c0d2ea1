#pragma once
#include <map>
#include <set>
#include <string>

#include "standin/book/account.h"

namespace standin {

// What a book keeps between runs.
struct BookPages {
    std::map<std::int64_t, Account> accounts;
    std::set<std::string> spent;    // orders and codes that count once, whoever brings them
};

std::string WriteBookPages(BookPages pages);
BookPages ReadBookPages(const std::string& text);    // throws std::runtime_error; what is absent has its default

}    // namespace standin
