#pragma once
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// A decimal number of up to 28 digits: money, and whatever must not lose a digit. Equal by value: 1.50 is 1.5.
class Decimal {
public:
    Decimal() = default;
    Decimal(std::int64_t value);
    Decimal(std::uint64_t value);
    Decimal(int value) : Decimal(static_cast<std::int64_t>(value)) {}
    static Decimal FromDouble(double value);    // 15 significant digits; throws OverflowError

    // Reads "1,000.50" whatever the language, with a leading or trailing sign, groups, point and blanks, no exponent.
    // Throws FormatError or OverflowError.
    static Decimal Parse(std::string_view text);
    static bool TryParse(std::string_view text, Decimal& result);

    // The last `scale` digits stand after the point; if it is negative, as many zeros follow. Rounds to what fits,
    // halves to even.
    static Decimal FromDigits(std::string_view digits, std::int64_t scale, bool negative);

    double ToDouble() const;
    std::string ToText() const;    // with the digits it was given: 1.50 stays "1.50"
    bool IsZero() const { return _low == 0 && _high == 0; }
    Decimal Rounded(int digits) const;    // digits after the point, halves to even

    friend Decimal operator/(const Decimal& a, const Decimal& b);    // throws std::domain_error on zero
    friend bool operator==(const Decimal& a, const Decimal& b) { return a <=> b == 0; }
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);

private:
    using Whole = unsigned __int128;

    // `wasCut`: digits other than 0 were cut off behind `digits` already.
    static Decimal Fit(Whole digits, std::int64_t scale, bool negative, bool wasCut = false, int largestScale = 28);
    Whole Digits() const { return Whole{_high} << 64 | _low; }

    std::uint64_t _low = 0;
    std::uint32_t _high = 0;
    std::uint8_t _scale = 0;    // digits after the point
    bool _negative = false;
};

}    // namespace engine
