/*
 * Holds the small readers and makers that routes and handlers share: looking up request values,
 * splitting paths, parsing numbers and building answers. Request paths and route patterns are both
 * split by SegmentsOf, so they are compared by the same rules.
 */
#include "standin/web/web_messages.h"

#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>

namespace standin {
namespace {

std::vector<std::string> SegmentsOf(std::string_view path) {
    std::vector<std::string> segments;
    if (path.starts_with('/')) path.remove_prefix(1);
    // With `<=` the empty segment behind a last slash counts: "/a/" gives "a" and "", and "/"
    // gives one empty segment, so the list is never empty.
    for (std::size_t start = 0; start <= path.size();) {
        const std::size_t end = std::min(path.find('/', start), path.size());
        segments.emplace_back(path.substr(start, end - start));
        start = end + 1;
    }
    return segments;
}

std::string ValueOrEmpty(const WebRequest::Values& values, const std::string& name) {
    const auto value = values.find(name);
    return value == values.end() ? "" : value->second;
}

}    // namespace

std::string WebRequest::Header(const std::string& lowerCaseName) const { return ValueOrEmpty(headers, lowerCaseName); }

std::string WebRequest::Value(const std::string& name) const {
    // A form field hides the query's even when its value is empty.
    return ValueOrEmpty(form.contains(name) ? form : query, name);
}

std::optional<std::int64_t> WebRequest::Number(const std::string& name) const { return WholeNumber(Value(name)); }

std::vector<std::string> WebRequest::Segments() const { return SegmentsOf(path); }

WebAnswer WebAnswer::Of(const Json& body, int status) {
    // Bytes that aren't UTF-8 are replaced; by default dump would throw.
    return {.status = status, .body = body.dump(-1, ' ', false, Json::error_handler_t::replace)};
}

WebAnswer WebAnswer::Text(int status, std::string text) {
    return {.status = status, .body = std::move(text), .type = "text/plain; charset=utf-8"};
}

std::optional<std::int64_t> WholeNumber(std::string_view text) {
    std::int64_t number = 0;
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    // The whole text must be used up: "-12" is a number, while "12a", "+5", an empty text and one
    // too big for 64 bits are none.
    if (error != std::errc() || stop != end) return {};
    return number;
}

bool PathFits(std::string_view pattern, std::string_view path) {
    const auto fits = [](const std::string& wanted, const std::string& given) {
        return wanted == "*" || wanted == given;
    };
    return pattern == "*" || std::ranges::equal(SegmentsOf(pattern), SegmentsOf(path), fits);
}

}    // namespace standin
