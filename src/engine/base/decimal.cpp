#include "engine/base/decimal.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/base/errors.h"
#include "engine/base/number_text.h"

namespace engine {

static constexpr int MaxScale = 28;
static constexpr unsigned __int128 Largest = ((unsigned __int128){1} << 96) - 1;

static unsigned __int128 PowerOfTen(int exponent) {
    unsigned __int128 power = 1;
    while (exponent-- > 0) power *= 10;
    return power;
}

Decimal::Decimal(std::int64_t value) : Decimal(static_cast<std::uint64_t>(value)) {
    _negative = value < 0;
    if (_negative) _low = 0 - _low;
}
Decimal::Decimal(std::uint64_t value) : _low(value) {}

Decimal Decimal::Fit(Whole digits, std::int64_t scale, bool negative, bool wasCut, int largestScale) {
    for (; scale < 0 && digits != 0 && digits <= Largest; ++scale) digits *= 10;
    int last = 0;
    for (; digits > Largest || scale > largestScale; --scale) {
        if (scale <= 0) throw OverflowError("The number is too large for a decimal");
        wasCut |= last != 0;
        last = static_cast<int>(digits % 10);
        digits /= 10;
    }
    if (last > 5 || (last == 5 && (wasCut || digits % 2 == 1))) {
        ++digits;
        if (digits > Largest) return Fit(digits, scale, negative);
    }
    Decimal result;
    result._low = static_cast<std::uint64_t>(digits);
    result._high = static_cast<std::uint32_t>(digits >> 64);
    result._scale = static_cast<std::uint8_t>(std::max<std::int64_t>(scale, 0));
    result._negative = negative && digits != 0;
    return result;
}

Decimal Decimal::FromDigits(std::string_view digits, std::int64_t scale, bool negative) {
    constexpr std::size_t Enough = 31;    // one more than could fit, and one to round by
    digits.remove_prefix(std::min(digits.find_first_not_of('0'), digits.size()));
    const std::string_view taken = digits.substr(0, Enough), rest = digits.substr(taken.size());
    scale -= static_cast<std::int64_t>(rest.size());
    if (scale > MaxScale + static_cast<std::int64_t>(Enough)) return {};
    Whole value = 0;
    for (const char digit : taken) value = value * 10 + static_cast<unsigned>(digit - '0');
    return Fit(value, scale, negative, rest.find_first_not_of('0') != std::string_view::npos);
}

Decimal Decimal::FromDouble(double value) {
    if (!std::isfinite(value)) throw OverflowError("Not a finite number");
    return ParseNumber<Decimal>(NumberText(value), NumberStyle::Float);
}

Decimal Decimal::Parse(std::string_view text) { return ParseNumber<Decimal>(text, NumberStyle::Decimal); }
bool Decimal::TryParse(std::string_view text, Decimal& result) {
    return TryParseNumber(text, NumberStyle::Decimal, result);
}

double Decimal::ToDouble() const { return ParseNumber<double>(ToText(), NumberStyle::Float); }

std::string Decimal::ToText() const {
    std::string text;    // built from its end
    int place = 0;
    for (Whole digits = Digits(); digits != 0 || place <= _scale; digits /= 10, ++place) {
        if (place == _scale && place > 0) text += '.';
        text += static_cast<char>('0' + static_cast<int>(digits % 10));
    }
    if (_negative) text += '-';
    std::reverse(text.begin(), text.end());
    return text;
}

Decimal Decimal::Rounded(int digits) const {
    return Fit(Digits(), _scale, _negative, /*wasCut=*/false, std::clamp(digits, 0, MaxScale));
}

Decimal operator/(const Decimal& a, const Decimal& b) {
    if (b.IsZero()) throw std::domain_error("Division by zero");
    Decimal::Whole quotient = a.Digits() / b.Digits(), rest = a.Digits() % b.Digits();
    int scale = a._scale - b._scale;
    for (; rest != 0 && scale <= MaxScale && quotient <= Largest; ++scale) {
        rest *= 10;
        quotient = quotient * 10 + rest / b.Digits();
        rest %= b.Digits();
    }
    return Decimal::Fit(quotient, scale, a._negative != b._negative, rest != 0);
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
    if (a._negative != b._negative) return a._negative ? std::strong_ordering::less : std::strong_ordering::greater;
    const auto whole = [](const Decimal& d) { return d.Digits() / PowerOfTen(d._scale); };
    const auto fraction = [](const Decimal& d) {
        return d.Digits() % PowerOfTen(d._scale) * PowerOfTen(MaxScale - d._scale);
    };
    const auto compare = [&](const Decimal& x, const Decimal& y) {
        const auto order = whole(x) <=> whole(y);
        return order == 0 ? fraction(x) <=> fraction(y) : order;
    };
    return a._negative ? compare(b, a) : compare(a, b);
}

}    // namespace engine
