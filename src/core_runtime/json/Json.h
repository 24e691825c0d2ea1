#pragma once
#include <iosfwd>
#include <string>
#include <string_view>

#include "engine/base/value.h"

namespace Vantor::Core::JsonUtil {

// JSON texts as plain values and back. Reading is lenient (commas are optional, what follows the value is ignored) and
// never fails: a broken text gives none. Whole numbers are 64-bit integers, all others doubles.
namespace Json {

engine::Value Deserialize(std::string_view text);
engine::Value Deserialize(std::istream& reader);    // reads it to its end
std::string Serialize(const engine::Value& value);
std::string SerializeHumanReadable(const engine::Value& value);

}    // namespace Json

// A value as logs show it.
struct JsonToStringWrapper {
    engine::Value json;

    std::string ToString() const { return Json::SerializeHumanReadable(json); }
};

}    // namespace Vantor::Core::JsonUtil
