#include "engine/base/enum_names.h"

#include <strings.h>

#include <algorithm>
#include <charconv>

#include "engine/base/text.h"

namespace engine {

EnumNames::EnumNames(std::vector<Member> members) : _members(std::move(members)) {
    std::stable_sort(_members.begin(), _members.end(),
                     [](const Member& a, const Member& b) { return a.value < b.value; });
}

std::string EnumNames::NameOf(std::int64_t value) const {
    const auto member =
        std::find_if(_members.begin(), _members.end(), [value](const Member& each) { return each.value == value; });
    return member == _members.end() ? std::to_string(value) : member->name;
}

std::string EnumNames::FlagNamesOf(std::int64_t value) const {
    // The largest members first, so that a name for several flags stands for them.
    std::string names;
    std::int64_t left = value;
    for (auto member = _members.rbegin(); member != _members.rend(); ++member) {
        if (member->value == 0 || (left & member->value) != member->value) continue;
        left &= ~member->value;
        names = names.empty() ? member->name : member->name + ", " + names;
    }
    return value == 0 || left != 0 ? NameOf(value) : names;
}

std::optional<std::int64_t> EnumNames::ValueOf(std::string_view text) const {
    text = Trim(text);
    // Some names differ in their letter case alone.
    for (const Member& member : _members)
        if (member.name == text) return member.value;
    for (const Member& member : _members)
        if (member.name.size() == text.size() && !strncasecmp(member.name.data(), text.data(), text.size()))
            return member.value;

    std::int64_t value = 0;
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, value);
    return error == std::errc() && rest == end ? std::optional(value) : std::nullopt;
}

}    // namespace engine
