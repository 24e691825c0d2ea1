#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

// The members of an enumeration with their names, sorted by number.
class EnumNames {
public:
    struct Member {
        std::int64_t value;
        std::string name;
    };
    explicit EnumNames(std::vector<Member> members);

    const std::vector<Member>& Members() const { return _members; }
    std::string NameOf(std::int64_t value) const;                        // the number in digits when no member has it
    std::string FlagNamesOf(std::int64_t value) const;                   // "A, B"
    std::optional<std::int64_t> ValueOf(std::string_view text) const;    // a name in any letter case, or digits

private:
    std::vector<Member> _members;
};

// An enumeration gets its names from a function beside it, found by argument-dependent lookup:
//   inline const engine::EnumNames& NamesOf(Colour) {
//       static const engine::EnumNames names = engine::MakeEnumNames<Colour>({{Colour::Red, "Red"}});
//       return names;
//   }
template <class E> EnumNames MakeEnumNames(std::initializer_list<std::pair<E, const char*>> members) {
    std::vector<EnumNames::Member> list;
    for (const auto& [value, name] : members) list.push_back({static_cast<std::int64_t>(value), name});
    return EnumNames(std::move(list));
}

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) {
    { NamesOf(e) } -> std::same_as<const EnumNames&>;
};

template <NamedEnum E> std::string EnumName(E value) { return NamesOf(value).NameOf(static_cast<std::int64_t>(value)); }
template <NamedEnum E> std::optional<E> EnumValue(std::string_view text) {
    const auto value = NamesOf(E{}).ValueOf(text);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

}    // namespace engine
