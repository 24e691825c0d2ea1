/*
 * Wraps PCRE2: a pattern is compiled once in the constructor, and the result is then shared,
 * read-only, by the copies of a Regex. Each search allocates its own match data and runs under the
 * work limit stored beside the compiled pattern. Errors in a pattern throw, while errors during a
 * search end as no match.
 */
#include "engine/base/regex.h"

// Must come before the include, since the header picks its 8-bit functions and types by it.
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include "engine/base/console.h"
#include "engine/base/errors.h"

namespace engine {

namespace {

constexpr std::uint32_t MatchLimit = 1'000'000;    // some tens of milliseconds

template <auto Free> struct Freer {
    template <class T> void operator()(T* object) const { Free(object); }
};

PCRE2_SPTR Units(std::string_view text) { return reinterpret_cast<PCRE2_SPTR>(text.data()); }

}    // namespace

struct Regex::Code {
    std::unique_ptr<pcre2_code, Freer<pcre2_code_free>> compiled;
    std::unique_ptr<pcre2_match_context, Freer<pcre2_match_context_free>> context;
    std::string pattern;
};

Regex::Regex(std::string_view pattern, bool ignoreCase) {
    int error = 0;
    std::size_t place = 0;
    auto code = std::make_shared<Code>();
    code->pattern = pattern;
    // The flag switches on UTF mode and lets a text with broken UTF-8 be searched, the broken
    // bytes matching nothing.
    code->compiled.reset(pcre2_compile(Units(pattern), pattern.size(),
                                       PCRE2_MATCH_INVALID_UTF | (ignoreCase ? PCRE2_CASELESS : 0), &error, &place,
                                       nullptr));
    if (!code->compiled) {
        char reason[256] = "";
        pcre2_get_error_message(error, reinterpret_cast<PCRE2_UCHAR*>(reason), sizeof reason);
        throw FormatError("the pattern \"" + code->pattern + "\" is wrong at " + std::to_string(place) + ": " + reason);
    }
    code->context.reset(pcre2_match_context_create(nullptr));
    pcre2_set_match_limit(code->context.get(), MatchLimit);
    _code = std::move(code);
}

std::optional<std::vector<std::optional<std::string>>> Regex::Find(std::string_view text) const {
    const std::unique_ptr<pcre2_match_data, Freer<pcre2_match_data_free>> match(
        pcre2_match_data_create_from_pattern(_code->compiled.get(), nullptr));
    const int result =
        pcre2_match(_code->compiled.get(), Units(text), text.size(), 0, 0, match.get(), _code->context.get());
    if (result < 0) {
        if (result != PCRE2_ERROR_NOMATCH)
            console.Warning("The pattern \"" + _code->pattern + "\" took too much work and was given up");
        return {};
    }
    const std::size_t* ends = pcre2_get_ovector_pointer(match.get());
    // One entry for each group in the pattern, plus the whole match: (a)|(b) on "b" gives "b",
    // absent, "b".
    std::vector<std::optional<std::string>> groups(pcre2_get_ovector_count(match.get()));
    for (std::size_t i = 0; i < groups.size(); ++i)
        if (ends[2 * i] != PCRE2_UNSET) groups[i] = text.substr(ends[2 * i], ends[2 * i + 1] - ends[2 * i]);
    return groups;
}

std::size_t Regex::LengthAt(std::string_view text, std::size_t start) const {
    // Only the end of the whole match is read, so one pair is enough. With groups that don't fit,
    // PCRE2 returns 0, which still means a match.
    const std::unique_ptr<pcre2_match_data, Freer<pcre2_match_data_free>> match(pcre2_match_data_create(1, nullptr));
    const int result = pcre2_match(_code->compiled.get(), Units(text), text.size(), start, PCRE2_ANCHORED, match.get(),
                                   _code->context.get());
    // Offsets count from the beginning of the text: a match from 2 to 5 has length 3. An empty
    // match gives 0 as well.
    return result < 0 ? 0 : pcre2_get_ovector_pointer(match.get())[1] - start;
}

}    // namespace engine
