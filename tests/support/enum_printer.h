#pragma once
#include <gtest/gtest.h>

#include <cstdint>
#include <ostream>
#include <string_view>
#include <type_traits>
#include <utility>

namespace tests {

// The compiler writes the name of each value into one text.
template <class E, E... values> std::string_view ListEnumerators() { return __PRETTY_FUNCTION__; }

constexpr int FirstEnumerator = -1, EnumeratorCount = 64;
template <class E, int... i> std::string_view ListEnumerators(std::integer_sequence<int, i...>) {
    return ListEnumerators<E, static_cast<E>(FirstEnumerator + i)...>();
}

void PrintEnumerator(std::string_view list, std::int64_t value, std::ostream& out);

}    // namespace tests

// Failures name the members of every enumeration, where gtest shows bytes. Every test sees this before all else.
template <class E>
    requires(std::is_enum_v<E> && !std::is_const_v<E>)
class testing::internal::UniversalPrinter<E> {
public:
    static void Print(E value, std::ostream* out) {
        const auto number = static_cast<std::int64_t>(value);
        if constexpr (requires { NamesOf(value).NameOf(number); }) *out << NamesOf(value).NameOf(number);
        else
            tests::PrintEnumerator(tests::ListEnumerators<E>(std::make_integer_sequence<int, tests::EnumeratorCount>()),
                                   number, *out);
    }
};
