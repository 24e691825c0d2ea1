#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "standin/wire/json.h"

namespace standin {

struct WebRequest {
    using Values = std::map<std::string, std::string>;

    std::string method;
    std::string target;    // as it was sent, with its query
    std::string path;      // decoded, with the leading "/"
    Values query, form;    // decoded
    Values headers;        // names in lower case
    std::string body;      // unpacked

    std::string Header(const std::string& lowerCaseName) const;           // empty when there is none
    std::string Value(const std::string& name) const;                     // of the form, else of the query, else empty
    std::optional<std::int64_t> Number(const std::string& name) const;    // the same, when it is a whole number
    std::vector<std::string> Segments() const;                            // of the path
};

struct WebAnswer {
    int status = 200;
    std::string body = {};
    std::string type = "application/json";
    std::map<std::string, std::string> headers = {};

    static WebAnswer Of(const Json& body, int status = 200);
    static WebAnswer Text(int status, std::string text);
};

std::optional<std::int64_t> WholeNumber(std::string_view text);

// In a pattern "*" stands for one segment of the path; "*" alone fits every path. A leading "/" doesn't matter.
bool PathFits(std::string_view pattern, std::string_view path);

}    // namespace standin
