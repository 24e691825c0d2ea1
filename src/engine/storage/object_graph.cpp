/*
 * Holds what the reader and the writer share: wrapping own objects in a Value, testing a value's
 * kind by name, and packing a date-time into a word and back.
 */
#include "engine/storage/object_graph.h"

#include "engine/base/errors.h"
#include "engine/storage/object_graph_format.h"

namespace engine {

Value ToValue(GraphObject object) { return Value::Object(std::move(object)); }

const GraphObject* FindGraphObject(const Value& value) { return value.AsObject<GraphObject>(); }

bool graph::IsOfKind(const Value& value, std::string_view kind) {
    return kind == "bool"     ? value.Is<bool>()
           : kind == "int"    ? value.Is<std::int32_t>()
           : kind == "long"   ? value.Is<std::int64_t>()
           : kind == "float"  ? value.Is<float>()
           : kind == "double" ? value.Is<double>()
                              : kind == "date" && value.Is<DateTime>();
}

std::uint64_t ToStoredWord(DateTime date) {
    const std::uint64_t kind = date.Kind() == DateKind::Utc ? 1 : date.Kind() == DateKind::Local ? 2 : 0;
    // Utc with 5 ticks gives 0x4000000000000005.
    return static_cast<std::uint64_t>(date.Ticks()) | kind << 62;
}

DateTime FromStoredWord(std::uint64_t word) {
    constexpr DateKind kinds[] = {DateKind::Unspecified, DateKind::Utc, DateKind::Local, DateKind::Local};
    const auto ticks = static_cast<std::int64_t>(word & ~std::uint64_t{0} >> 2);
    // With the two highest bits cleared, ticks can't be negative, so one limit is enough.
    if (ticks > DateTime::MaxTicks) throw FormatError("a date is too late");
    // Both 2 and 3 are read as Local; ToStoredWord writes only 2.
    return DateTime(ticks, kinds[word >> 62]);
}

}    // namespace engine
