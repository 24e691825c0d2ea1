/*
 * Checks decimal numbers mostly through text, because the text also shows how many digits were
 * kept. The limits are 28 decimal places and a largest value of 2^96 - 1; what doesn't fit is
 * rounded if only decimals are lost, and otherwise throws.
 */
#include "engine/base/decimal.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"

namespace engine {

TEST(Decimal, KeepsItsDigits) {
    // Trailing zeros survive, but zero loses its sign. Exact halves at the last place go to the
    // even digit, so a 5 in the 29th place vanishes, yet any further digit behind it rounds up.
    // The carry in the last case needs a second digit before the point and leaves room for only 27
    // places.
    const std::pair<const char*, const char*> cases[] = {
        {"1,000.50", "1000.50"},
        {" -1.50 ", "-1.50"},
        {"5-", "-5"},
        {"-0.00", "0.00"},
        {".5", "0.5"},
        {"79228162514264337593543950335", "79228162514264337593543950335"},
        {"79228162514264337593543950335.4", "79228162514264337593543950335"},
        {"0.00000000000000000000000000005", "0.0000000000000000000000000000"},
        {"0.000000000000000000000000000050000000000000001", "0.0000000000000000000000000001"},
        {"0.12345678901234567890123456785", "0.1234567890123456789012345678"},
        {"9.99999999999999999999999999999", "10.000000000000000000000000000"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(Decimal::Parse(text).ToText(), expected) << text;
    // The half in the first text rounds to the even neighbour, which is one more than the largest
    // value.
    for (const char* text : {"79228162514264337593543950335.5", "79228162514264337593543950336",
                             "1000000000000000000000000000000000000000"}) {
        EXPECT_THROW(Decimal::Parse(text), OverflowError) << text;
    }
}

TEST(Decimal, DividesExactly) {
    const auto divide = [](const char* a, const char* b) { return (Decimal::Parse(a) / Decimal::Parse(b)).ToText(); };
    // A quotient drops the zeros it doesn't need.
    EXPECT_EQ(divide("4990000", "1000000"), "4.99");
    EXPECT_EQ(divide("-1", "1000000"), "-0.000001");
    EXPECT_EQ(divide("2", "3"), "0.6666666666666666666666666667");
    EXPECT_EQ(divide("1", "0.0001"), "10000");
    // Zero with decimal places is still zero.
    EXPECT_THROW(divide("1", "0.00"), std::domain_error);
    EXPECT_THROW(divide("79228162514264337593543950335", "0.1"), OverflowError);
}

TEST(Decimal, ComparesByValue) {
    const std::vector<std::string> ascending = {"-10",
                                                "-9.5",
                                                "-9.4999",
                                                "0",
                                                "0.0000000000000000000000000001",
                                                "1.49",
                                                "1.5",
                                                "79228162514264337593543950335"};
    // The list ascends, so comparing two indices gives the expected order of their values.
    for (std::size_t a = 0; a < ascending.size(); ++a) {
        for (std::size_t b = 0; b < ascending.size(); ++b) {
            EXPECT_EQ(Decimal::Parse(ascending[a]) <=> Decimal::Parse(ascending[b]), a <=> b) << a << " " << b;
        }
    }
    EXPECT_EQ(Decimal::Parse("1.50"), Decimal::Parse("1.5"));
}

TEST(Decimal, MeetsOtherNumbers) {
    // The double sum is slightly above 0.3; the conversion rounds that error away.
    EXPECT_EQ(Decimal::FromDouble(0.1 + 0.2).ToText(), "0.3");
    EXPECT_TRUE(Decimal::FromDouble(1e-40).IsZero());
    EXPECT_THROW(Decimal::FromDouble(1e30), OverflowError);
    EXPECT_THROW(Decimal::FromDouble(std::numeric_limits<double>::quiet_NaN()), OverflowError);
    EXPECT_EQ(Decimal::Parse("12.50").ToDouble(), 12.5);
    // The smallest integer has no positive counterpart in 64 bits, so its sign can't simply be
    // flipped there.
    EXPECT_EQ(Decimal(INT64_MIN).ToText(), "-9223372036854775808");
    EXPECT_EQ(Decimal::Parse("2.5").Rounded(0).ToText(), "2");
    EXPECT_EQ(Decimal::Parse("-3.50").Rounded(0).ToText(), "-4");
}

}    // namespace engine
