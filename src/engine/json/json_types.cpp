/*
 * Defines the type descriptions that need no template, and the two field methods whose type can't
 * be derived from the member.
 */
#include "engine/json/json_types.h"

#include "engine/base/value.h"
#include "engine/json/json.h"

namespace engine {

namespace json_types {

constexpr JsonType Flag = {JsonType::Kind::Flag, Reset<bool>};
constexpr JsonType Int = {JsonType::Kind::Int, Reset<std::int32_t>};
constexpr JsonType Long = {JsonType::Kind::Long, Reset<std::int64_t>};
constexpr JsonType Float = {JsonType::Kind::Float, Reset<float>};
constexpr JsonType Double = {JsonType::Kind::Double, Reset<double>};
constexpr JsonType Date = {JsonType::Kind::Date, Reset<DateTime>};
constexpr JsonType Milliseconds = {JsonType::Kind::Milliseconds, Reset<DateTime>};
constexpr JsonType Text = {JsonType::Kind::Text, Reset<std::string>};
// Equal to Text in content but a separate object: the reader recognizes it by its address.
constexpr JsonType Line = {JsonType::Kind::Text, Reset<std::string>};
constexpr JsonType Any = {JsonType::Kind::Any, Reset<Value>};
constexpr JsonType AnyMap = {
    .kind = JsonType::Kind::Map,
    .reset = Reset<ValueMap>,
    .content = &Any,
    .add = [](void* map, std::string_view key) -> void* { return &(*static_cast<ValueMap*>(map))[key]; },
    .at =
        [](void* map, std::size_t place) {
            const auto& values = *static_cast<const ValueMap*>(map);
            // An item without a value tells the caller that the map has ended.
            if (place >= values.Size()) return JsonType::Item{};
            const auto& [key, value] = values.begin()[static_cast<std::ptrdiff_t>(place)];
            return JsonType::Item{const_cast<Value*>(&value), &key};
        },
};

}    // namespace json_types

// JsonTypeOf gives Date for a DateTime, so a time in milliseconds has to be asked for by this
// method.
void JsonFields::Milliseconds(std::string_view name, DateTime& member) {
    _fields.push_back({name, &member, &json_types::Milliseconds});
}

// Likewise, a std::string would get Text, without the reader's limit on length and line breaks.
void JsonFields::Line(std::string_view name, std::string& member) {
    _fields.push_back({name, &member, &json_types::Line});
}

}    // namespace engine
