#include "engine/scene/fields.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/text.h"
#include "engine/scene/theme.h"

namespace engine {
namespace {

[[noreturn]] void Refuse(std::string_view text, const char* kind) {
    throw FieldError((text.empty() ? "an empty text" : std::string(text)) + " is no " + kind);
}

template <class T> bool ReadNumber(std::string_view text, T& value) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size();
}

template <class T> void ReadWhole(std::string_view text, T& value) {
    T number;
    if (!ReadNumber(text, number)) Refuse(text, "whole number");
    value = number;
}

// At least `needed`, at most as many as there is room for.
void ReadFloats(std::string_view text, std::span<float> values, std::size_t needed, const char* kind) {
    const auto parts = Split(text, " ", /*skipEmpty=*/true);
    if (parts.size() < needed || parts.size() > values.size()) Refuse(text, kind);
    for (std::size_t place = 0; place < parts.size(); ++place) FromField(parts[place], values[place]);
}

}    // namespace

void FromField(std::string_view text, bool& value) {
    if (text != "true" && text != "false") throw FieldError(std::string(text) + " is neither true nor false");
    value = text == "true";
}

void FromField(std::string_view text, std::int32_t& value) { ReadWhole(text, value); }
void FromField(std::string_view text, std::int64_t& value) { ReadWhole(text, value); }

void FromField(std::string_view text, double& value) {
    double number;
    if (!ReadNumber(text, number) || !std::isfinite(number)) Refuse(text, "number");
    value = number;
}

void FromField(std::string_view text, float& value) {
    float number;
    if (ReadNumber(text, number) && std::isfinite(number)) value = number;
    else if (!text.empty() && text[0] >= 'a' && text[0] <= 'z') value = GetTheme().GetSize(text);
    else Refuse(text, "number");
}

void FromField(std::string_view text, std::string& value) { value = text; }

void FromField(std::string_view text, Vec2& value) {
    float numbers[2];
    ReadFloats(text, numbers, 2, "pair of numbers");
    value = {numbers[0], numbers[1]};
}

void FromField(std::string_view text, Vec3& value) {
    float numbers[3]{0, 0, value.z};
    ReadFloats(text, numbers, 2, "vector");
    value = {numbers[0], numbers[1], numbers[2]};
}

void FromField(std::string_view text, Rect& value) {
    float numbers[4];
    ReadFloats(text, numbers, 4, "rectangle");
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
}

void FromField(std::string_view text, Color& value) {
    if (!text.starts_with('#')) {
        value = GetTheme().GetColor(text);
        return;
    }
    const std::string_view digits = text.substr(1);
    std::uint32_t bits = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), bits, 16);
    if (error != std::errc() || end != digits.data() + digits.size() || (digits.size() != 6 && digits.size() != 8))
        Refuse(text, "colour");
    if (digits.size() == 6) bits = bits << 8 | 0xff;
    const auto byte = [bits](int place) { return static_cast<std::uint8_t>(bits >> 8 * place); };
    value = Color::FromBytes(byte(3), byte(2), byte(1), byte(0));
}

std::int64_t ChoiceOfField(std::string_view text, const EnumNames& choices) {
    const auto value = choices.ValueOf(text);
    if (!value || std::ranges::count(choices.Members(), *value, &EnumNames::Member::value) == 0)
        throw FieldError(std::string(text) + " is none of the choices");
    return *value;
}

std::vector<std::string> SplitFieldList(std::string_view text) {
    if (Trim(text).empty()) return {};
    auto parts = Split(text, ",");
    for (std::string& part : parts) part = Trim(part);
    return parts;
}

void Fields::ReadArgument(const engine::Value& value, bool& argument) {
    const auto* flag = value.As<bool>();
    if (!flag) throw FieldError("the value is neither true nor false");
    argument = *flag;
}

void Fields::ReadArgument(const engine::Value& value, std::int64_t& argument) {
    if (const auto* number = value.As<std::int32_t>()) argument = *number;
    else if (const auto* large = value.As<std::int64_t>()) argument = *large;
    else throw FieldError("the value is no whole number");
}

void Fields::ReadArgument(const engine::Value& value, std::int32_t& argument) {
    std::int64_t number;
    ReadArgument(value, number);
    if (number != static_cast<std::int32_t>(number)) throw FieldError("the value is too large");
    argument = static_cast<std::int32_t>(number);
}

void Fields::ReadArgument(const engine::Value& value, float& argument) {
    if (const auto* number = value.As<float>()) argument = *number;
    else if (const auto* precise = value.As<double>()) argument = static_cast<float>(*precise);
    else {
        std::int64_t whole;
        ReadArgument(value, whole);
        argument = static_cast<float>(whole);
    }
}

void Fields::ReadArgument(const engine::Value& value, std::string& argument) {
    const std::string* text = value.Text();
    if (!text) throw FieldError("the value is no text");
    argument = *text;
}

}    // namespace engine
