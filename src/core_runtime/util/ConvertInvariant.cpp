#include "core_runtime/util/ConvertInvariant.h"

#include <cmath>
#include <concepts>
#include <limits>

#include "engine/base/errors.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"

namespace Vantor::Core::Util::ConvertInvariant {

using engine::DateTime, engine::Decimal, engine::FormatError, engine::NumberStyle, engine::OverflowError;

namespace {

template <class T>
concept Whole = std::integral<T> && !std::same_as<T, bool> && !std::same_as<T, char16_t>;

// What a target can be made from. Values of other kinds are a CastError.
template <class T> struct Target;

template <Whole T> struct Target<T> {
    static T From(const std::string& text) { return engine::ParseNumber<T>(text, NumberStyle::Whole); }
    static T From(bool value) { return value; }
    static T From(std::floating_point auto value) {
        const double whole = engine::RoundToEven(value);
        const bool fits = whole >= static_cast<double>(std::numeric_limits<T>::min()) &&
                          whole < std::ldexp(1.0, std::numeric_limits<T>::digits);
        if (!fits) throw OverflowError("The number is out of range");
        return static_cast<T>(whole);
    }
    static T From(const Decimal& value) {
        return engine::ParseNumber<T>(value.Rounded(0).ToText(), NumberStyle::Whole);
    }
    static T From(char16_t value) { return From(std::int32_t{value}); }
    static T From(std::signed_integral auto value) {
        if (!std::in_range<T>(value)) throw OverflowError("The number is out of range");
        return static_cast<T>(value);
    }
};

template <std::floating_point T> struct Target<T> {
    static T From(const std::string& text) { return engine::ParseNumber<T>(text, NumberStyle::Float); }
    static T From(const Decimal& value) { return static_cast<T>(value.ToDouble()); }
    template <class Number>
        requires(std::is_arithmetic_v<Number> && !std::same_as<Number, char16_t>)
    static T From(Number value) {
        return static_cast<T>(value);
    }    // a number that is too large becomes infinite
};

template <> struct Target<Decimal> {
    static Decimal From(const std::string& text) { return Decimal::Parse(text); }
    static Decimal From(const Decimal& value) { return value; }
    static Decimal From(std::floating_point auto value) { return Decimal::FromDouble(value); }
    static Decimal From(bool value) { return int{value}; }
    static Decimal From(std::signed_integral auto value) { return value; }
};

template <> struct Target<bool> {
    static bool From(const std::string& text) { return engine::ParseBool(text); }
    static bool From(const Decimal& value) { return !value.IsZero(); }
    template <class Number>
        requires(std::is_arithmetic_v<Number> && !std::same_as<Number, char16_t>)
    static bool From(Number value) {
        return value != 0;
    }
};

template <> struct Target<char16_t> {
    static char16_t From(const std::string& text) {
        const std::u16string units = engine::ToUtf16(text);
        if (units.size() != 1) throw FormatError("The text is not one character");
        return units[0];
    }
    template <std::same_as<char16_t> Unit> static char16_t From(Unit value) { return value; }
    template <Whole Number> static char16_t From(Number value) { return Target<std::uint16_t>::From(value); }
};

template <> struct Target<DateTime> {
    static DateTime From(const std::string& text) {
        const auto date = DateTime::Parse(text);
        if (!date) throw FormatError("The text is not a date and time");
        return *date;
    }
    static DateTime From(DateTime value) { return value; }
};

template <class T, class Content>
concept HasRule = requires(const Content& content) {
    { Target<T>::From(content) } -> std::same_as<T>;
};

}    // namespace

template <class T> T To(const engine::Value& value) {
    return std::visit(
        []<class Content>(const Content& content) -> T {
            if constexpr (std::same_as<Content, std::monostate>) return T();
            else if constexpr (HasRule<T, Content>) return Target<T>::From(content);
            else
                throw engine::CastError("A " + engine::FullTypeName<Content>() + " can't become a " +
                                        engine::FullTypeName<T>());
        },
        value.Get());
}

template bool To(const engine::Value&);
template std::int8_t To(const engine::Value&);
template std::uint8_t To(const engine::Value&);
template std::int16_t To(const engine::Value&);
template std::uint16_t To(const engine::Value&);
template std::int32_t To(const engine::Value&);
template std::uint32_t To(const engine::Value&);
template std::int64_t To(const engine::Value&);
template std::uint64_t To(const engine::Value&);
template float To(const engine::Value&);
template double To(const engine::Value&);
template Decimal To(const engine::Value&);
template char16_t To(const engine::Value&);
template DateTime To(const engine::Value&);

}    // namespace Vantor::Core::Util::ConvertInvariant
