#include "engine/base/number_text.h"

#include <gtest/gtest.h>

#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/base/errors.h"

namespace engine {

static std::vector<nlohmann::json> Vectors(const std::string& operation) {
    std::ifstream file("tests/vectors/numbers.json");
    std::vector<nlohmann::json> cases;
    for (const auto& vector : nlohmann::json::parse(file)) {
        if (vector["op"] == operation) cases.push_back(vector);
    }
    EXPECT_FALSE(cases.empty());
    return cases;
}

TEST(NumberText, FormatsAsExpected) {
    for (const auto& vector : Vectors("format")) {
        const std::string type = vector["type"], value = vector["value"], format = vector["format"];
        const Culture& culture = Culture::Get(vector["culture"].get<std::string>());
        const auto formatted = [&]<class T>(T) {
            return NumberText(ParseNumber<T>(value, NumberStyle::Float), format, culture);
        };
        const std::string text = type == "int64"   ? formatted(std::int64_t{})
                                 : type == "float" ? formatted(0.f)
                                                   : formatted(0.);
        EXPECT_EQ(text, vector["gives"].get<std::string>()) << vector;
    }
}

template <class T> static std::string ReadBack(const std::string& text, NumberStyle style) {
    try {
        return NumberText(ParseNumber<T>(text, style), std::floating_point<T> ? "R" : "");
    } catch (const FormatError&) { return "format"; } catch (const OverflowError&) {
        return "overflow";
    }
}

TEST(NumberText, ReadsAsExpected) {
    const std::map<std::string, std::function<std::string(const std::string&)>> readers = {
        {"int8", [](auto& text) { return ReadBack<std::int8_t>(text, NumberStyle::Whole); }},
        {"int16", [](auto& text) { return ReadBack<std::int16_t>(text, NumberStyle::Whole); }},
        {"int32", [](auto& text) { return ReadBack<std::int32_t>(text, NumberStyle::Whole); }},
        {"int64", [](auto& text) { return ReadBack<std::int64_t>(text, NumberStyle::Whole); }},
        {"uint8", [](auto& text) { return ReadBack<std::uint8_t>(text, NumberStyle::Whole); }},
        {"uint16", [](auto& text) { return ReadBack<std::uint16_t>(text, NumberStyle::Whole); }},
        {"uint64", [](auto& text) { return ReadBack<std::uint64_t>(text, NumberStyle::Whole); }},
        {"float", [](auto& text) { return ReadBack<float>(text, NumberStyle::Float); }},
        {"double", [](auto& text) { return ReadBack<double>(text, NumberStyle::Float); }},
        {"decimal", [](auto& text) { return ReadBack<Decimal>(text, NumberStyle::Decimal); }},
    };
    for (const auto& vector : Vectors("convert")) {
        const auto reader = readers.find(vector["to"]);
        if (vector["from"] != "text" || reader == readers.end()) continue;
        const std::string expected = vector.contains("error") ? vector["error"] : vector["gives"];
        const std::string text = reader->second(vector["value"]);
        EXPECT_TRUE(text == expected || reader->second(expected) == text) << vector << " " << text;
    }
}

TEST(NumberText, FormatsFurtherNumbers) {
    const Culture &en = Culture::EnUs(), &tr = Culture::TrTr();
    const std::pair<std::string, std::string> cases[] = {
        {NumberText(4.99, "C", en), "$4.99"},
        {NumberText(Decimal::Parse("1234.5"), "C", en), "$1,234.50"},
        {NumberText(Decimal::Parse("1234.50"), "", tr), "1234,50"},
        {NumberText(0.00123, "E", en), "1.230000E-003"},
        {NumberText(0.04, "F1"), "0.0"},
        {NumberText(-0.04, "F1"), "0.0"},
        {NumberText(-0.0), "0"},
        {NumberText(9.95, "F1"), "10.0"},
        {NumberText(1.005, "N2"), "1.01"},
        {NumberText(1e-300, "N2"), "0.00"},
        {NumberText(1e21, "N0"), "1,000,000,000,000,000,000,000"},
        {NumberText(1.5, "", tr), "1,5"},
        {NumberText(5, "D2"), "05"},
        {NumberText(-5, "00"), "-05"},
        {NumberText(10, "x2"), "0a"},
        {NumberText(0x20AC, "X4"), "20AC"},
        {NumberText(-1, "x"), "ffffffff"},
        {NumberText(0.5, "#.##"), ".5"},
        {NumberText(1234.5, "#,##0.00", tr), "1.234,50"},
        {NumberText(0.1f + 0.2f, "R"), "0.3"},
        {NumberText(0.1f, "R"), "0.1"},
        {NumberText(1e100), "1E+100"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
    for (const char* format : {"Q", "N-1", "N2x", "0.0.0", ",0", "abc", "ğ"}) {
        EXPECT_THROW(NumberText(1.5, format), FormatError) << format;
    }
    EXPECT_THROW(NumberText(1.5, "D2"), FormatError);
}

TEST(NumberText, ReadsLenientlyOnlyWhenAsked) {
    const std::tuple<const char*, NumberStyle, std::string> cases[] = {
        {"(1,234.5)", NumberStyle::Any, "-1234.5"},
        {" ¤ 5- ", NumberStyle::Any, "-5"},
        {"(5", NumberStyle::Any, "format"},
        {"-5-", NumberStyle::Any, "format"},
        {"5)", NumberStyle::Any, "format"},
        {"- 5", NumberStyle::Float, "format"},
        {",5", NumberStyle::Float, "format"},
        {"5,", NumberStyle::Float, "5"},
        {"1e", NumberStyle::Float, "format"},
        {"1e+-5", NumberStyle::Float, "format"},
        {"1e-999", NumberStyle::Float, "0"},
        {"1e99999999999999999999", NumberStyle::Float, "overflow"},
        {"0e99999999999999999999", NumberStyle::Float, "0"},
        {"inf", NumberStyle::Float, "format"},
        {"0x1p3", NumberStyle::Float, "format"},
        {"1e3", NumberStyle::Decimal, "format"},
    };
    for (const auto& [text, style, expected] : cases) EXPECT_EQ(ReadBack<double>(text, style), expected) << text;
    EXPECT_EQ(ParseNumber<double>("1.234,5", NumberStyle::Float, Culture::TrTr()), 1234.5);
    EXPECT_EQ(ReadBack<int>("1,200.00", NumberStyle::Any), "1200");
    EXPECT_EQ(ReadBack<int>("12e-1", NumberStyle::Any), "overflow");
    EXPECT_EQ(ReadBack<int>("-0", NumberStyle::Whole), "0");
}

TEST(NumberText, RoundsAndCuts) {
    EXPECT_EQ(RoundToEven(2.5), 2);
    EXPECT_EQ(RoundToEven(-3.5), -4);
    EXPECT_EQ(RoundToEven(0.125, 2), 0.12);
    EXPECT_EQ(ToWhole<int>(-2.9), -2);
    EXPECT_EQ(ToWhole<int>(2147483647.9), 2147483647);
    EXPECT_EQ(ToWhole<int>(2147483648.0), INT32_MIN);
    EXPECT_EQ(ToWhole<std::int64_t>(9223372036854775808.0), INT64_MIN);
    EXPECT_EQ(ToWhole<std::int64_t>(std::nan("")), INT64_MIN);
}

}    // namespace engine
