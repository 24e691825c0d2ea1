/*
 * Builds the faults that a WebServer can be told to have, and finds them by the names that are
 * typed. The factories only fill in a WebFault; it takes effect when the server handles a request.
 * Status, Body, Empty and BrokenJson all come down to a ready answer through Answering, while
 * WithWrongTypes changes a real one.
 */
#include "standin/web/web_fault.h"

#include <nlohmann/json.hpp>
#include <vector>

namespace standin {
namespace {

std::vector<std::pair<std::string_view, WebFault>> NamedWebFaults() {
    constexpr double slowSeconds = 5;
    return {{"slow", WebFault::Slow(slowSeconds)},
            {"hanging", WebFault::Hanging()},
            {"empty", WebFault::Empty()},
            {"broken-json", WebFault::BrokenJson()},
            {"wrong-types", WebFault::WrongTypes()},
            {"closed-line", WebFault::ClosedLine()},
            {"lost-answer", WebFault::LostAnswer()}};
}

// A text stays in the answer, inside a list, so that tests see whether a secret gets into the error's log line.
Json OfAnotherType(const Json& value) { return value.is_string() ? Json::array({value}) : Json("wrong"); }

}    // namespace

WebFault WebFault::Slow(double seconds) { return {.kind = Kind::Slow, .seconds = seconds}; }
WebFault WebFault::Hanging() { return {Kind::Hanging}; }
WebFault WebFault::Status(int status, std::string text) { return Answering(WebAnswer::Text(status, std::move(text))); }
WebFault WebFault::Body(std::string body) { return Answering({.body = std::move(body)}); }
WebFault WebFault::Answering(WebAnswer answer) { return {.kind = Kind::Answer, .answer = std::move(answer)}; }
WebFault WebFault::Empty() { return Body(""); }
WebFault WebFault::BrokenJson() { return Body(R"({"status":tr)"); }
WebFault WebFault::WrongTypes() { return {Kind::WrongTypes}; }
WebFault WebFault::ClosedLine() { return {Kind::ClosedLine}; }
WebFault WebFault::LostAnswer() { return {Kind::LostAnswer}; }

WebFault WebFault::Times(int count) const {
    // A copy, so the fault it is called on keeps its own count.
    WebFault fault = *this;
    fault.times = count;
    return fault;
}

std::optional<WebFault> WebFaultNamed(std::string_view name) {
    for (const auto& [known, fault] : NamedWebFaults())
        if (known == name) return fault;
    // Any other name must be a whole number from 200 to 599: "503" gives that status, "99" and
    // "50x" give none.
    const auto status = WholeNumber(name);
    if (!status || *status < 200 || *status > 599) return {};
    return WebFault::Status(static_cast<int>(*status));
}

std::string WebFaultNames() {
    std::string names;
    for (const auto& [name, fault] : NamedWebFaults()) names += std::string(name) + ", ";
    return names + "or a status";
}

// Keeps the outer list or object and replaces its direct members: {"chips":5,"name":"Ada"} becomes
// {"chips":"wrong","name":["Ada"]}. A nested object becomes "wrong" as a whole.
std::string WithWrongTypes(const std::string& json) {
    Json answer = Json::parse(json, nullptr, false);
    // Broken JSON is parsed to a discarded value, which isn't structured. Like a plain or empty
    // value it has no members to change, so it gets this fixed list.
    if (!answer.is_structured() || answer.empty()) return R"([["wrong"]])";
    for (Json& member : answer) member = OfAnotherType(member);
    return answer.dump();
}

}    // namespace standin
