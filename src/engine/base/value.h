#pragma once
#include <any>
#include <concepts>
#include <cstdint>
#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/decimal.h"
#include "engine/base/enum_names.h"

namespace engine {

class Value;
class ValueMap;
using ValueList = std::vector<Value>;

template <class T>
concept HasOwnText = NamedEnum<T> || requires(const T& value) { std::string(value.ToString()); } ||
                     requires(const T& value) { std::string(value.ToText()); };

template <HasOwnText T> std::string OwnText(const T& value) {
    if constexpr (NamedEnum<T>) return EnumName(value);
    else if constexpr (requires { value.ToString(); }) return std::string(value.ToString());
    else return std::string(value.ToText());
}

// Holds a value of none of the plain kinds.
struct OtherObject {
    std::any object;
    std::string (*text)(const std::any& object);
};

// Something whose type is known only at run time: parsed data, arguments of a format. Lists and maps are shared by
// reference.
class Value {
public:
    using Storage =
        std::variant<std::monostate, bool, std::int32_t, std::int64_t, float, double, char16_t, Decimal, std::string,
                     DateTime, TimeSpan, std::shared_ptr<ValueList>, std::shared_ptr<ValueMap>, OtherObject>;

    Value() = default;
    Value(std::nullptr_t) {}
    template <std::same_as<bool> T> Value(T value) : _storage(value) {}    // no pointer passes for a bool
    Value(char) = delete;                                                  // a byte of a text is no character
    Value(std::int32_t value) : _storage(value) {}
    Value(std::int64_t value) : _storage(value) {}
    template <std::integral T>
        requires(!std::same_as<T, bool>)
    Value(T value) {    // other widths, such as sizes
        if (std::in_range<std::int64_t>(value)) _storage = static_cast<std::int64_t>(value);
        else _storage = Decimal(static_cast<std::uint64_t>(value));
    }
    Value(float value) : _storage(value) {}
    Value(double value) : _storage(value) {}
    Value(char16_t value) : _storage(value) {}
    Value(Decimal value) : _storage(value) {}
    Value(std::string value) : _storage(std::move(value)) {}
    Value(std::string_view value) : _storage(std::string(value)) {}
    Value(const char* value) {
        if (value) _storage = std::string(value);
    }
    Value(const std::optional<std::string>& value) {
        if (value) _storage = *value;
    }
    Value(DateTime value) : _storage(value) {}
    Value(TimeSpan value) : _storage(value) {}
    Value(ValueList list) : _storage(std::make_shared<ValueList>(std::move(list))) {}
    Value(std::shared_ptr<ValueList> list) {
        if (list) _storage = std::move(list);
    }
    Value(ValueMap map);
    Value(std::shared_ptr<ValueMap> map) {
        if (map) _storage = std::move(map);
    }
    // Anything else that has a text: formats and JSON write that.
    template <HasOwnText T> static Value Object(T object) {
        return Value(OtherObject{std::move(object),
                                 [](const std::any& held) { return OwnText(std::any_cast<const T&>(held)); }});
    }
    static Value Object(std::exception_ptr error);
    explicit Value(OtherObject object) : _storage(std::move(object)) {}

    bool IsNone() const { return std::holds_alternative<std::monostate>(_storage); }
    template <class T> bool Is() const { return std::holds_alternative<T>(_storage); }
    template <class T> const T* As() const { return std::get_if<T>(&_storage); }    // none when it is something else
    template <class T> const T* AsObject() const {                                  // what was passed to Object
        const OtherObject* other = As<OtherObject>();
        return other ? std::any_cast<T>(&other->object) : nullptr;
    }
    const std::string* Text() const { return As<std::string>(); }
    std::shared_ptr<ValueList> List() const {
        auto list = As<std::shared_ptr<ValueList>>();
        return list ? *list : nullptr;
    }
    std::shared_ptr<ValueMap> Map() const {
        auto map = As<std::shared_ptr<ValueMap>>();
        return map ? *map : nullptr;
    }
    const Storage& Get() const { return _storage; }

    // Equal kinds with equal contents; lists and maps by identity. Other objects never equal each other.
    friend bool operator==(const Value& a, const Value& b);

private:
    Storage _storage;
};

// Text keys in insertion order. A replaced value keeps its place.
class ValueMap {
public:
    using Entry = std::pair<std::string, Value>;

    ValueMap() = default;
    ValueMap(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries) Set(entry.first, entry.second);
    }

    const Value* Find(std::string_view key) const;
    Value* Find(std::string_view key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    void Set(std::string key, Value value);
    Value& operator[](std::string_view key);
    bool Remove(std::string_view key);
    void Clear();
    std::size_t Size() const { return _entries.size(); }
    bool Empty() const { return _entries.empty(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

private:
    void Index();

    std::vector<Entry> _entries;
    // A hash table from keys to places in _entries, plus 1. Empty in small maps, where a linear search is faster.
    std::vector<std::uint32_t> _index;
};

}    // namespace engine
