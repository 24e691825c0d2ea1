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
    static Decimal FromFloat(float value);      // 7 significant digits

    // Invariant: "1,000.50" with a leading or trailing sign, groups, point and blanks, no exponent.
    // Throws FormatError or OverflowError.
    static Decimal Parse(std::string_view text);
    static bool TryParse(std::string_view text, Decimal& result);

    double ToDouble() const;
    std::string ToText() const;    // with the digits it was given: 1.50 stays "1.50"
    bool IsNegative() const { return _negative; }
    bool IsZero() const { return (_low | _middle | _high) == 0; }
    int Scale() const { return _scale; }
    Decimal Rounded(int digits) const;    // digits after the point, halves to even

    friend Decimal operator+(const Decimal& a, const Decimal& b);
    friend Decimal operator-(const Decimal& a, const Decimal& b);
    friend Decimal operator*(const Decimal& a, const Decimal& b);
    friend Decimal operator/(const Decimal& a, const Decimal& b);    // throws std::domain_error on zero
    Decimal operator-() const;
    friend bool operator==(const Decimal& a, const Decimal& b);
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);

private:
    std::uint32_t _low = 0, _middle = 0, _high = 0;    // 96 bits
    std::uint8_t _scale = 0;                           // digits after the point, at most 28
    bool _negative = false;
};

}  // namespace engine
