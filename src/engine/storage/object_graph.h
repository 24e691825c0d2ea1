#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/value.h"

// Files in the object-graph format published as MS-NRBF, for one map from text keys to values: flags, 32- and 64-bit
// whole numbers, floats, doubles, texts, date-times, lists of texts, and values of the program's own types.
namespace engine {

// The program's own types that a file may hold. Others are never created, whatever a file names.
struct GraphTypes {
    // Each with its kind: "bool", "int", "long", "float", "double", "date", "text", another own type, or a list of
    // texts or of an own type: "Wheel[]".
    using Members = std::vector<std::pair<std::string, std::string>>;

    std::string library;                     // that the types belong to
    std::map<std::string, Members> types;    // by name; an enumeration has no members
};

// A value of one of these types. If the file's type isn't known, or has other members, only the name is set.
struct GraphObject {
    std::string type;
    bool isKnown = true;
    ValueMap members{};         // of a record
    std::int32_t number = 0;    // of an enumeration

    const std::string& ToText() const { return type; }
};
Value ToValue(GraphObject object);
const GraphObject* FindGraphObject(const Value& value);    // none when it is something else

struct ObjectGraph {
    std::int32_t changes = 0;    // of the map, since it was new
    ValueMap entries;
};
// None for a well-formed file without any object. Throws FormatError.
std::optional<ObjectGraph> ReadObjectGraph(std::string_view bytes, const GraphTypes& types);
// Throws CastError for a value that the format can't hold.
std::string WriteObjectGraph(const ObjectGraph& graph, const GraphTypes& types);

// A date-time is stored in one word: its ticks, and its kind in the two highest bits.
std::uint64_t ToStoredWord(DateTime date);
DateTime FromStoredWord(std::uint64_t word);

}    // namespace engine
