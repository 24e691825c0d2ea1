#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// Blanks become +, others %XX; letters, digits and -_.!*() stay.
std::string FormEncode(std::string_view text, bool upperCase = true);
std::string EncodeForm(const std::vector<std::pair<std::string, std::string>>& fields);    // the body of a form
std::string PercentDecode(std::string_view text, bool plusIsBlank = true);                 // bytes as UTF-8, %uXXXX too
const char* HtmlEntity(std::string_view name);    // "amp" gives "&"; the 252 of HTML 4.01, else none

// An address taken apart.
struct Uri {
    std::string text;                                   // whole, as given
    std::string scheme, host, path, query, fragment;    // scheme and host in lower case; query without "?"
    int port = -1;
    bool isAbsolute = false;

    // On failure none, and the reason as a person would say it.
    static std::optional<Uri> Parse(std::string_view text, std::string* reason = nullptr);
};

}    // namespace engine
