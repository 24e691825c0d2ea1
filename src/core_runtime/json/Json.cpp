/*
 * Joins the parser and the writer into single calls from text to value and back. The two writing
 * functions differ only in the flag they pass to Write.
 */
#include "core_runtime/json/Json.h"

#include <istream>
#include <iterator>

#include "core_runtime/json/ObjectParser.h"
#include "core_runtime/json/ObjectWriter.h"

namespace Vantor::Core::JsonUtil::Json {

static std::string Write(const engine::Value& value, bool readable) {
    std::string json;
    ObjectWriter writer(value, json, readable);
    // The writer works in steps; looping to Done writes the whole text in one go.
    while (writer.Next() != ObjectWriter::Step::Done) {}
    return json;
}

engine::Value Deserialize(std::string_view text) { return ObjectParser(text, /*strict=*/false).Parse(); }
engine::Value Deserialize(std::istream& reader) {
    return Deserialize(std::string(std::istreambuf_iterator(reader), {}));
}
std::string Serialize(const engine::Value& value) { return Write(value, false); }
std::string SerializeHumanReadable(const engine::Value& value) { return Write(value, true); }

}    // namespace Vantor::Core::JsonUtil::Json
