#include "engine/base/number_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>
#include <limits>

#include "engine/base/errors.h"
#include "engine/base/text.h"

namespace engine {

namespace {

struct Digits {
    std::string text;
    std::int64_t scale = 0;    // how many of them stand after the point; below 0 as many zeros follow
    bool negative = false;
};

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

bool Scan(std::string_view text, NumberStyle style, const Culture& culture, Digits& number) {
    const bool fraction = style != NumberStyle::Whole, any = style == NumberStyle::Any;
    bool sign = false, bracket = false, currency = false, point = false;
    const auto take = [&](std::string_view what) {
        if (what.empty() || !text.starts_with(what)) return false;
        text.remove_prefix(what.size());
        return true;
    };
    const auto takeBlank = [&] {
        if (text.empty() || (text[0] != ' ' && (text[0] < '\t' || text[0] > '\r'))) return false;
        text.remove_prefix(1);
        return true;
    };
    const auto takeSign = [&] {
        if (sign) return false;
        number.negative = take("-");
        return sign = number.negative || take("+");
    };
    const auto takeCurrency = [&] { return any && !currency && (currency = take(culture.currencySymbol)); };
    const auto closeBracket = [&] {
        if (!bracket || !take(")")) return false;
        bracket = false;
        return true;
    };

    while (((!sign || currency) && takeBlank()) || takeSign() || takeCurrency()) {}
    if (any && !sign && take("(")) {
        number.negative = sign = bracket = true;
        takeCurrency();
    }
    for (;;) {
        if (!text.empty() && IsDigit(text[0])) {
            number.text += text[0];
            number.scale += point;
            text.remove_prefix(1);
        } else if (fraction && !point && take(culture.decimalPoint)) {
            point = true;
        } else if (!fraction || point || number.text.empty() || !take(culture.groupSeparator)) {
            break;
        }
    }
    if (number.text.empty()) return false;

    if ((style == NumberStyle::Float || any) && (take("e") || take("E"))) {
        const bool negative = take("-");
        if (!negative) take("+");
        if (text.empty() || !IsDigit(text[0])) return false;
        std::int64_t exponent = 0;
        for (; !text.empty() && IsDigit(text[0]); text.remove_prefix(1)) {
            exponent = std::min<std::int64_t>(exponent * 10 + (text[0] - '0'), 1'000'000);
        }
        number.scale += negative ? exponent : -exponent;
    }
    const bool signBehind = style == NumberStyle::Decimal || any;
    while (takeBlank() || (signBehind && takeSign()) || closeBracket() || takeCurrency()) {}
    return text.empty() && !bracket;
}

enum class Outcome { Read, WrongForm, TooLarge };

// For a text that from_chars reads as it is.
template <class T> bool ReadPlain(std::string_view text, T& result) {
    T value;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    result = value;
    return true;
}

template <std::integral T> Outcome Convert(Digits number, T& result) {
    std::string& digits = number.text;
    digits.erase(0, digits.find_first_not_of('0'));
    for (; number.scale > 0 && !digits.empty() && digits.back() == '0'; --number.scale) digits.pop_back();
    if (digits.empty()) {
        result = 0;
        return Outcome::Read;
    }
    if (number.scale > 0 || number.scale < -20) return Outcome::TooLarge;
    digits.append(static_cast<std::size_t>(-number.scale), '0');
    if (number.negative) digits.insert(0, "-");
    return ReadPlain(digits, result) ? Outcome::Read : Outcome::TooLarge;
}

template <std::floating_point T> Outcome Convert(Digits number, T& result) {
    const std::size_t leading = std::min(number.text.find_first_not_of('0'), number.text.size());
    const std::int64_t wholeDigits = static_cast<std::int64_t>(number.text.size() - leading) - number.scale;
    T value = 0;
    number.text += "e" + std::to_string(-number.scale);
    const auto error = std::from_chars(number.text.data(), number.text.data() + number.text.size(), value).ec;
    if (error != std::errc() && wholeDigits > 0) return Outcome::TooLarge;
    if (error != std::errc()) value = 0;    // too small for T
    result = number.negative ? -value : value;
    return Outcome::Read;
}

Outcome Convert(const Digits& number, Decimal& result) {
    try {
        result = Decimal::FromDigits(number.text, number.scale, number.negative);
        return Outcome::Read;
    } catch (const OverflowError&) { return Outcome::TooLarge; }
}

template <class T> Outcome Read(std::string_view text, NumberStyle style, T& result, const Culture& culture) {
    // Most texts are plain already.
    if constexpr (std::integral<T>) {
        if (ReadPlain(text, result)) return Outcome::Read;
    } else if constexpr (std::floating_point<T>) {
        const std::size_t first = text.starts_with('-') ? 1 : 0;
        const bool mayBePlain = (style == NumberStyle::Float || style == NumberStyle::Any) &&
                                culture.decimalPoint == "." && text.size() > first &&
                                IsDigit(text[first]);    // else it may be "inf"
        if (mayBePlain && ReadPlain(text, result)) return Outcome::Read;
    }
    Digits number;
    if (Scan(text, style, culture, number)) return Convert(std::move(number), result);
    if constexpr (std::floating_point<T>) {
        const std::string_view name = Trim(text);
        const bool infinite = name == "Infinity" || name == "-Infinity";
        if (infinite || name == "NaN") {
            result = infinite ? std::numeric_limits<T>::infinity() : std::numeric_limits<T>::quiet_NaN();
            if (name[0] == '-') result = -result;
            return Outcome::Read;
        }
    }
    return Outcome::WrongForm;
}

// How a number is laid out with a point, and no exponent.
struct Layout {
    std::size_t leastWhole = 1;
    std::int64_t leastFraction = 0, mostFraction = 0;
    bool groups = false;
};

std::string LayOut(std::string_view plain, const Layout& layout, const Culture& culture) {
    Digits number;
    Scan(plain, NumberStyle::Float, Culture::Invariant(), number);
    auto& [digits, scale, negative] = number;
    for (; scale < 0; ++scale) digits += '0';
    const auto pad = [&digits](std::size_t length) { digits.insert(0, length - std::min(length, digits.size()), '0'); };
    pad(static_cast<std::size_t>(scale));

    bool up = false;
    for (; scale > layout.mostFraction; --scale) {
        up = digits.back() >= '5';
        digits.pop_back();
    }
    if (up) {
        auto digit = digits.rbegin();
        for (; digit != digits.rend() && *digit == '9'; ++digit) *digit = '0';
        if (digit == digits.rend()) digits.insert(0, "1");
        else ++*digit;
    }
    for (; scale > layout.leastFraction && digits.back() == '0'; --scale) digits.pop_back();
    for (; scale < layout.leastFraction; ++scale) digits += '0';

    const auto fraction = static_cast<std::size_t>(scale);
    const bool zero = digits.find_first_not_of('0') == std::string::npos;
    digits.erase(0, std::min(digits.find_first_not_of('0'), digits.size() - fraction));
    pad(fraction + layout.leastWhole);
    const std::size_t whole = digits.size() - fraction;
    std::string text = negative && !zero ? "-" : "";
    for (std::size_t i = 0; i < whole; ++i) {
        if (layout.groups && i > 0 && (whole - i) % 3 == 0) text += culture.groupSeparator;
        text += digits[i];
    }
    if (fraction > 0) text.append(culture.decimalPoint).append(digits, whole);
    return text;
}

[[noreturn]] void ThrowUnknown(std::string_view format) {
    throw FormatError("Unknown number format: " + std::string(format));
}

// "#,##0.0#": grouped, at least one digit before the point, one or two behind.
Layout ReadPicture(std::string_view picture) {
    const std::size_t point = std::min(picture.find('.'), picture.size());
    const std::string_view whole = picture.substr(0, point);
    const std::string_view fraction = picture.substr(std::min(point + 1, picture.size()));
    if (whole.find_first_not_of("#0,") != std::string_view::npos || whole.starts_with(',') || whole.ends_with(',') ||
        fraction.find_first_not_of("#0") != std::string_view::npos) {
        ThrowUnknown(picture);
    }
    const std::string_view sure = whole.substr(std::min(whole.find('0'), whole.size()));
    return {.leastWhole = sure.size() - static_cast<std::size_t>(std::count(sure.begin(), sure.end(), ',')),
            .leastFraction = static_cast<std::int64_t>(fraction.rfind('0') + 1),
            .mostFraction = static_cast<std::int64_t>(fraction.size()),
            .groups = whole.find(',') != std::string_view::npos};
}

// A format such as "N2": its letter in upper case and its number, or -1. For a picture such as "0.##" the letter is 0.
struct NumberFormat {
    char letter = 'G';
    int digits = -1;

    explicit NumberFormat(std::string_view text) {
        if (text.empty()) return;
        letter = static_cast<char>(text[0] & ~0x20);
        if (letter < 'A' || letter > 'Z') {
            letter = 0;
        } else if (text.size() > 1) {
            if (!ReadPlain(text.substr(1), digits) || digits < 0 || digits > 99) ThrowUnknown(text);
        }
    }
};

std::string LayOut(std::string_view plain, const NumberFormat& format, std::string_view text, const Culture& culture) {
    const int digits = format.digits < 0 ? 2 : format.digits;
    const Layout layout{.leastFraction = digits, .mostFraction = digits, .groups = format.letter != 'F'};
    switch (format.letter) {
        case 0: return LayOut(plain, ReadPicture(text), culture);
        case 'F':
        case 'N': return LayOut(plain, layout, culture);
        case 'C': {
            std::string amount = LayOut(plain, layout, culture);
            return amount.insert(amount.starts_with('-') ? 1 : 0, culture.currencySymbol);
        }
        default: ThrowUnknown(text);
    }
}

template <class T, class... Form> std::string Plain(T value, Form... form) {
    char buffer[128];
    return std::string(buffer, std::to_chars(buffer, buffer + sizeof buffer, value, form...).ptr);
}

template <std::integral T> std::string WholeText(T value, std::string_view text, const Culture& culture) {
    const NumberFormat format(text);
    if (format.letter == 'G' && format.digits < 0) return Plain(value);
    if (format.letter == 'X') {
        std::string hex = Plain(static_cast<std::make_unsigned_t<T>>(value), 16);
        if (text[0] == 'X') hex = ToUpper(hex);
        return hex.insert(0, static_cast<std::size_t>(std::max(format.digits - static_cast<int>(hex.size()), 0)), '0');
    }
    if (format.letter == 'D') {
        return LayOut(Plain(value), {.leastWhole = static_cast<std::size_t>(std::max(format.digits, 1))}, culture);
    }
    if (format.letter == 'E') return NumberText(static_cast<double>(value), text, culture);
    return LayOut(Plain(value), format, text, culture);
}

template <std::floating_point T> std::string FloatingText(T value, std::string_view text, const Culture& culture) {
    constexpr int Precision = std::same_as<T, float> ? 7 : 15;
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    if (value == 0) value = 0;    // no "-0"

    const NumberFormat format(text);
    std::string result;
    if (format.letter == 'G') {
        const int precision = format.digits > 0 ? std::min(format.digits, Precision + 2) : Precision;
        result = Plain(value, std::chars_format::general, precision);
    } else if (format.letter == 'R') {
        T back = 0;
        for (int precision = Precision; precision == Precision || back != value; ++precision) {
            result = Plain(value, std::chars_format::general, precision);
            std::from_chars(result.data(), result.data() + result.size(), back);
        }
    } else if (format.letter == 'E') {
        result = Plain(value, std::chars_format::scientific, format.digits < 0 ? 6 : format.digits);
        const std::size_t exponent = result.find('e') + 2;
        if (result.size() - exponent < 3) result.insert(exponent, "0");
    } else {
        return LayOut(Plain(value, std::chars_format::general, Precision), format, text, culture);
    }
    if (const std::size_t e = result.find('e'); e != std::string::npos && !text.starts_with('e')) result[e] = 'E';
    return Replace(std::move(result), ".", culture.decimalPoint);
}

}    // namespace

std::string NumberText(int value, std::string_view format, const Culture& culture) {
    return WholeText(value, format, culture);
}
std::string NumberText(std::int64_t value, std::string_view format, const Culture& culture) {
    return WholeText(value, format, culture);
}
std::string NumberText(std::uint64_t value, std::string_view format, const Culture& culture) {
    return WholeText(value, format, culture);
}
std::string NumberText(double value, std::string_view format, const Culture& culture) {
    return FloatingText(value, format, culture);
}
std::string NumberText(float value, std::string_view format, const Culture& culture) {
    return FloatingText(value, format, culture);
}

std::string NumberText(const Decimal& value, std::string_view text, const Culture& culture) {
    const NumberFormat format(text);
    if (format.letter == 'E') return NumberText(value.ToDouble(), text, culture);
    if (format.letter == 'G' && format.digits < 0) return Replace(value.ToText(), ".", culture.decimalPoint);
    return LayOut(value.ToText(), format, text, culture);
}

template <class T> T ParseNumber(std::string_view text, NumberStyle style, const Culture& culture) {
    T result{};
    switch (Read(text, style, result, culture)) {
        case Outcome::WrongForm: throw FormatError("The text is not a number of the right form");
        case Outcome::TooLarge: throw OverflowError("The number is out of range");
        case Outcome::Read: break;
    }
    return result;
}

template <class T> bool TryParseNumber(std::string_view text, NumberStyle style, T& result, const Culture& culture) {
    return Read(text, style, result, culture) == Outcome::Read;
}

bool ParseBool(std::string_view text) {
    text = Trim(text);
    if (EqualsIgnoringCase(text, "true")) return true;
    if (EqualsIgnoringCase(text, "false")) return false;
    throw FormatError("The text is neither true nor false");
}

double RoundToEven(double value) { return std::nearbyint(value); }

double RoundToEven(double value, int digits) {
    const double unit = std::pow(10.0, digits);
    return std::abs(value) < 1e16 ? std::nearbyint(value * unit) / unit : value;
}

template <class T> T ToWhole(double value) {
    const double whole = std::trunc(value), limit = std::ldexp(1.0, std::numeric_limits<T>::digits);
    constexpr T Smallest = std::numeric_limits<T>::min();
    return whole >= static_cast<double>(Smallest) && whole < limit ? static_cast<T>(whole) : Smallest;
}

#define PARSED(T)                                                             \
    template T ParseNumber<T>(std::string_view, NumberStyle, const Culture&); \
    template bool TryParseNumber<T>(std::string_view, NumberStyle, T&, const Culture&);
#define WHOLE(T) PARSED(T) template T ToWhole<T>(double);
WHOLE(std::int8_t)
WHOLE(std::int16_t)
WHOLE(std::int32_t)
WHOLE(std::int64_t)
WHOLE(std::uint8_t)
WHOLE(std::uint16_t) WHOLE(std::uint32_t) WHOLE(std::uint64_t) PARSED(float) PARSED(double) PARSED(Decimal)

}    // namespace engine
