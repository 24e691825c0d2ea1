#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

namespace Vantor::Core::JsonUtil {

// Several kinds can be expected at once.
enum class JsonToken : std::uint16_t {
    Undefined = 0,
    Whitespace = 1,
    Null = 2,
    True = 4,
    False = 8,
    Text = 16,
    String = Text,
    Number = 32,
    ObjectBegin = 64,
    ObjectEnd = 128,
    ArrayBegin = 256,
    ArrayEnd = 512,
    Colon = 1024,
    Comma = 2048,
};
constexpr JsonToken operator|(JsonToken a, JsonToken b) {
    return static_cast<JsonToken>(static_cast<int>(a) | static_cast<int>(b));
}
const engine::EnumNames& NamesOf(JsonToken);

}    // namespace Vantor::Core::JsonUtil
