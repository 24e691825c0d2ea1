/*
 * Turns the held argument into text or an engine value by testing for one alternative after
 * another; ToString answers flags itself and leaves the rest to ToValue.
 */
#include "tracking/model/TrackValue.h"

#include "engine/base/format.h"

namespace Vantor::Orvik::Services::Track {

std::string TrackValue::ToString() const {
    if (const bool* flag = std::get_if<bool>(&_value)) return *flag ? "true" : "false";
    return engine::ValueText(ToValue());
}

engine::Value TrackValue::ToValue() const {
    if (const auto* flag = std::get_if<bool>(&_value)) return *flag;
    if (const auto* whole = std::get_if<std::int64_t>(&_value)) return *whole;
    if (const auto* real = std::get_if<double>(&_value)) return *real;
    if (const auto* text = std::get_if<std::string_view>(&_value)) return *text;
    if (const auto* id = std::get_if<Snuid>(&_value)) return id->ToString();
    // Reached when nothing is set, which gives a default value.
    return {};
}

}    // namespace Vantor::Orvik::Services::Track
