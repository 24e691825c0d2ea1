#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/culture.h"
#include "engine/base/decimal.h"

namespace engine {

// A number as text: "" or "G" general (doubles up to 15 significant digits, floats up to 7), "R" round trip, "N0" "N2",
// "F1", "D2", "C", "E3", "x2" "X4", or a picture such as "#,###" or "0.##". An unknown format is a FormatError.
std::string NumberText(int value, std::string_view format = {}, const Culture& culture = Culture::Invariant());
std::string NumberText(std::int64_t value, std::string_view format = {}, const Culture& culture = Culture::Invariant());
std::string NumberText(std::uint64_t value, std::string_view format = {},
                       const Culture& culture = Culture::Invariant());
std::string NumberText(double value, std::string_view format = {}, const Culture& culture = Culture::Invariant());
std::string NumberText(float value, std::string_view format = {}, const Culture& culture = Culture::Invariant());
std::string NumberText(const Decimal& value, std::string_view format = {},
                       const Culture& culture = Culture::Invariant());

// What a text may hold beside digits, strictest first.
enum class NumberStyle {
    Whole,      // blanks and a leading sign
    Float,      // also a point, groups and an exponent; a float or double also "NaN", "Infinity", "-Infinity"
    Decimal,    // also a trailing sign, no exponent
    Any,        // all of these, parentheses and a currency sign
};

// Throw FormatError or OverflowError. T: the 8- to 64-bit whole numbers, float, double, Decimal.
template <class T>
T ParseNumber(std::string_view text, NumberStyle style, const Culture& culture = Culture::Invariant());
template <class T>    // the result stays as it was when nothing is read
bool TryParseNumber(std::string_view text, NumberStyle style, T& result, const Culture& culture = Culture::Invariant());
bool ParseBool(std::string_view text);    // "true" or "false" in any case, blanks around; throws FormatError

// Halves to the even neighbour.
double RoundToEven(double value);
double RoundToEven(double value, int digits);

// Toward zero; the smallest value of T for what T can't hold, NaN too.
template <class T> T ToWhole(double value);

}    // namespace engine
