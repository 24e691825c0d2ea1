/*
 * Describes C++ types at compile time, so that one reader and one writer can handle them through
 * untyped pointers. JsonTypeOf maps a type to a constant JsonType: basic types to those defined in
 * json_types.cpp, others to a specialization of Of, which refers to the description of its content
 * in turn. The reader creates content through `add` and `setNumber`, and the writer walks it
 * through `at` and `number`. Both have a record list its members through `describe`.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/enum_names.h"

// How C++ types are told apart for json.h.
namespace engine {

class DateTime;
class JsonFields;
class Value;
class ValueMap;

// Names and values in the order of the text.
template <class T> using JsonMap = std::vector<std::pair<std::string, T>>;

// A table of functions for one C++ type. The pointers handed to them must point to an object of
// just that type, as the casts aren't checked.
struct JsonType {
    // The order carries meaning: the reader compares kinds with >= and uses them as places in its
    // table of messages.
    enum class Kind : std::uint8_t {
        Flag,
        Int,
        Long,
        Float,
        Double,
        Date,
        Milliseconds,
        Enumeration,    // null leaves the kinds up to here as they are
        Text,
        Any,
        Optional,
        Record,
        List,
        Map,    // an empty text resets Record, List and Map
    };
    struct Item {
        void* value = nullptr;    // none behind the last
        const std::string* key = nullptr;
    };

    // Which of the functions below are set depends on it: `describe` for a record, `number` and
    // `setNumber` for an enumeration, `content`, `add` and `at` for what holds other values.
    Kind kind;
    void (*reset)(void* value);
    void (*describe)(void* record, JsonFields& fields) = nullptr;
    std::int64_t (*number)(const void* enumeration) = nullptr;
    void (*setNumber)(void* enumeration, std::int64_t number) = nullptr;
    // Stays null for an enumeration without names, so callers must check it.
    const EnumNames& (*names)() = nullptr;
    const JsonType* content = nullptr;    // for an optional, a list or a map, like `add` and `at`
    // Creates an entry and returns its address. In a vector, the next call may move it.
    void* (*add)(void* holder, std::string_view key) = nullptr;
    // Counts from 0. Callers go on until an item has no value.
    Item (*at)(void* holder, std::size_t place) = nullptr;
};
template <class T> constexpr const JsonType& JsonTypeOf();

namespace json_types {

extern const JsonType Flag, Int, Long, Float, Double, Date, Milliseconds, Text, Line, Any, AnyMap;

// The type must have a default constructor, and the object keeps its address, so pointers to it
// remain usable while those into its content don't.
template <class T> void Reset(void* value) {    // works without an assignment operator
    std::destroy_at(static_cast<T*>(value));
    std::construct_at(static_cast<T*>(value));
}

// The general case is a record; a type without a specialization, such as std::uint32_t, ends at
// the assertion.
template <class T> struct Of {
    static_assert(
        requires(T record, JsonFields& fields) { record.Describe(fields); },
        "a record needs void Describe(engine::JsonFields&)");
    static constexpr JsonType Type = {
        .kind = JsonType::Kind::Record,
        .reset = Reset<T>,
        .describe = [](void* record, JsonFields& fields) { static_cast<T*>(record)->Describe(fields); },
    };
};

template <class E>
    requires std::is_enum_v<E>
struct Of<E> {
    // Built in a lambda because `names` can be set for a NamedEnum alone.
    static constexpr JsonType Type = [] {
        JsonType type = {.kind = JsonType::Kind::Enumeration, .reset = Reset<E>};
        type.number = [](const void* value) { return static_cast<std::int64_t>(*static_cast<const E*>(value)); };
        // The cast may cut the number to the underlying type; the reader compares with `number`
        // afterwards to notice that.
        type.setNumber = [](void* value, std::int64_t number) { *static_cast<E*>(value) = static_cast<E>(number); };
        if constexpr (NamedEnum<E>) type.names = []() -> const EnumNames& { return NamesOf(E{}); };
        return type;
    }();
};

// Serves std::optional and std::shared_ptr alike: both are tested as a flag and dereferenced with
// *.
template <class Holder, class T> struct OptionalOf {
    static constexpr JsonType Type = {
        .kind = JsonType::Kind::Optional,
        .reset = Reset<Holder>,
        .content = &JsonTypeOf<T>(),
        .add = [](void* holder, std::string_view) -> void* {
            auto& value = *static_cast<Holder*>(holder);
            // The content starts anew in both cases. Other owners of a shared_ptr keep the old
            // object unchanged.
            if constexpr (std::is_same_v<Holder, std::optional<T>>) value = T{};
            else value = std::make_shared<T>();
            return &*value;
        },
        .at =
            [](void* holder, std::size_t place) {
                auto& value = *static_cast<Holder*>(holder);
                // An optional acts as a holder of at most one entry, at place 0.
                return JsonType::Item{place == 0 && value ? &*value : nullptr};
            },
    };
};
template <class T> struct Of<std::optional<T>> : OptionalOf<std::optional<T>, T> {};
template <class T> struct Of<std::shared_ptr<T>> : OptionalOf<std::shared_ptr<T>, T> {};

template <class T> struct Of<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "the flags of a std::vector<bool> have no addresses");
    static constexpr JsonType Type = {
        .kind = JsonType::Kind::List,
        .reset = Reset<std::vector<T>>,
        .content = &JsonTypeOf<T>(),
        .add = [](void* list, std::string_view) -> void* {
            return &static_cast<std::vector<T>*>(list)->emplace_back();
        },
        .at =
            [](void* list, std::size_t place) {
                auto& values = *static_cast<std::vector<T>*>(list);
                return place < values.size() ? JsonType::Item{&values[place]} : JsonType::Item{};
            },
    };
};

// More specialized than the one for vectors, so a vector of pairs with a std::string first is a
// map and not a list.
template <class T> struct Of<JsonMap<T>> {
    static constexpr JsonType Type = {
        .kind = JsonType::Kind::Map,
        .reset = Reset<JsonMap<T>>,
        .content = &JsonTypeOf<T>(),
        .add = [](void* map, std::string_view key) -> void* {
            // Appends without a search: a repeated key gives a second entry, and the order of the
            // text is kept.
            return &static_cast<JsonMap<T>*>(map)->emplace_back(std::string(key), T{}).second;
        },
        .at =
            [](void* map, std::size_t place) {
                auto& values = *static_cast<JsonMap<T>*>(map);
                return place < values.size() ? JsonType::Item{&values[place].second, &values[place].first}
                                             : JsonType::Item{};
            },
    };
};

}    // namespace json_types

template <class T> constexpr const JsonType& JsonTypeOf() {
    // Compares exact types, without conversions. DateTime, Value and ValueMap may still be
    // incomplete here, as no more than their names are needed.
    if constexpr (std::is_same_v<T, bool>) return json_types::Flag;
    else if constexpr (std::is_same_v<T, std::int32_t>) return json_types::Int;
    else if constexpr (std::is_same_v<T, std::int64_t>) return json_types::Long;
    else if constexpr (std::is_same_v<T, float>) return json_types::Float;
    else if constexpr (std::is_same_v<T, double>) return json_types::Double;
    else if constexpr (std::is_same_v<T, std::string>) return json_types::Text;
    else if constexpr (std::is_same_v<T, DateTime>) return json_types::Date;
    else if constexpr (std::is_same_v<T, Value>) return json_types::Any;
    else if constexpr (std::is_same_v<T, ValueMap>) return json_types::AnyMap;
    else return json_types::Of<T>::Type;
}

}    // namespace engine
