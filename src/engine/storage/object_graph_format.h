#pragma once
#include <cstdint>
#include <string_view>

#include "engine/base/value.h"

// The numbers and names that readers and writers of object-graph files share.
namespace engine::graph {

enum class Record : std::uint8_t {
    Header,
    ClassAgain,
    SystemClassUntyped,
    ClassUntyped,
    SystemClass,
    Class,
    Text,
    Array,
    Boxed,
    Reference,
    Null,
    End,
    Library,
    FewNulls,
    ManyNulls,
    PrimitiveArray,
    ObjectArray,
    TextArray
};

// What a member or an element is declared to be.
enum class Kind : std::uint8_t { Primitive, Text, Object, SystemClass, Class, ObjectArray, TextArray, PrimitiveArray };

enum class Primitive : std::uint8_t {
    Bool = 1,
    Byte,
    Char,
    Decimal = 5,
    Double,
    Int16,
    Int32,
    Int64,
    SByte,
    Single,
    TimeSpan,
    DateTime,
    UInt16,
    UInt32,
    UInt64,
    Null,
    Text
};

constexpr const char* EnumMember = "value__";

bool IsOfKind(const Value& value, std::string_view kind);    // "bool", "int" and so on; see GraphTypes::Members

}    // namespace engine::graph
