#pragma once
#include "engine/json/json.h"

namespace engine {

void ReadLenientJson(std::string_view text, const JsonType& type, void* value);

// Like ReadJson, for what people have typed somewhere. A value that doesn't fit costs only the innermost optional or
// shared pointer around it: that is absent then, and the console says why. Without one it is a FormatError.
template <class T> T ReadLenientJson(std::string_view text) {
    T value{};
    ReadLenientJson(text, JsonTypeOf<T>(), &value);
    return value;
}

}    // namespace engine
