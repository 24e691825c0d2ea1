#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Looks for a pattern anywhere in a text, with a limit on the work a match may take.
class Regex {
public:
    explicit Regex(std::string_view pattern, bool ignoreCase = false);    // throws FormatError

    // The whole match, then its groups (absent when they took no part).
    std::optional<std::vector<std::optional<std::string>>> Find(std::string_view text) const;
    bool Matches(std::string_view text) const { return Find(text).has_value(); }
    std::size_t LengthAt(std::string_view text, std::size_t start) const;    // of a match that begins there; else 0

private:
    struct Code;
    std::shared_ptr<const Code> _code;
};

}    // namespace engine
