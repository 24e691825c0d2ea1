#pragma once
#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core_runtime/results/Option.h"
#include "core_runtime/results/Preconditions.h"
#include "core_runtime/util/ConvertInvariant.h"
#include "engine/base/errors.h"

// Reads values from parsed JSON, or from dictionaries whose values all have one type. With a default they never throw:
// a missing, null or unfit value gives the default. Those that end in OrThrow say what was wrong.
namespace Vantor::Core::Util::CollectionsUtil {

using engine::Value, engine::ValueList, engine::ValueMap;
using Key = std::optional<std::string_view>;

template <class T> const T* CastValue(const Value& value) {    // none when it is something else
    if constexpr (std::same_as<T, Value>) return &value;
    else if constexpr (std::is_constructible_v<Value::Storage, std::in_place_type_t<T>>) return value.As<T>();
    else return value.AsObject<T>();
}

// Numbers, flags and texts are converted, and an absent value gives their zero; other types must match exactly. On
// failure the result is the zero value, or the conversion's error is thrown.
template <class T> bool ConvertValue(const Value& value, bool throwOnError, T& result) {
    result = T();
    if constexpr (std::same_as<T, std::string>) return result = ConvertInvariant::ToString(value), true;
    else if constexpr (std::is_arithmetic_v<T>) try {
            return result = ConvertInvariant::To<T>(value), true;
        } catch (const std::runtime_error&) {
            if (throwOnError) throw;
            return false;
        }
    else {
        const T* same = CastValue<T>(value);
        if (same) result = *same;
        return same;
    }
}

template <class T> std::vector<T> ListObjectToListT(const ValueList& list, bool throwOnError) {
    std::vector<T> converted;
    T result{};
    for (const Value& value : list)
        if (ConvertValue(value, throwOnError, result)) converted.push_back(result);
    return converted;
}

template <class Dictionary>
concept TypedDictionary = requires { typename Dictionary::mapped_type; };

namespace detail {

template <class Dictionary> struct StoredIn {};
template <> struct StoredIn<ValueMap> {
    using Type = Value;
};
template <TypedDictionary Dictionary> struct StoredIn<Dictionary> {
    using Type = typename Dictionary::mapped_type;
};

template <class Dictionary> const typename StoredIn<Dictionary>::Type* Find(const Dictionary& dict, Key key) {
    if (!ErrorHandling::Preconditions::NotNull(key)) return nullptr;
    if constexpr (std::same_as<Dictionary, ValueMap>) return dict.Find(*key);
    else {
        const auto entry = dict.find(std::string(*key));
        return entry == dict.end() ? nullptr : &entry->second;
    }
}

template <class T, class Stored> T Convert(const Stored& value) {
    if constexpr (std::same_as<T, std::string>) return TextOf(value);
    else if constexpr (std::same_as<Stored, Value>) return ConvertInvariant::To<T>(value);
    else return static_cast<T>(value);
}

template <class T, class Dictionary> std::optional<T> Read(const Dictionary& dict, Key key) try {
    const auto* value = Find(dict, key);
    if (!value || IsAbsent(*value)) return {};
    if constexpr (requires { value->value(); }) return Convert<T>(value->value());
    else return Convert<T>(*value);
} catch (const std::runtime_error&) { return {}; }

[[noreturn]] void ThrowMissing(std::string_view key);
[[noreturn]] void ThrowAbsent(std::string_view key);
[[noreturn]] void ThrowOtherType(std::string_view key, const Value& value, const std::string& expected);

}    // namespace detail

template <class Dictionary> using Stored = typename detail::StoredIn<Dictionary>::Type;

// --- any value, as it is stored. With an absent key, which is reported, the reads that throw give a zero value, too.

template <class Dictionary> Stored<Dictionary> GetObjectOrThrow(const Dictionary& dict, Key key) {
    const auto* value = detail::Find(dict, key);
    if (!key) return {};
    if (!value) detail::ThrowMissing(*key);
    if (IsAbsent(*value)) detail::ThrowAbsent(*key);
    return *value;
}
template <class T> T GetObjectOrThrow(const ValueMap& dict, Key key) {
    const Value value = GetObjectOrThrow(dict, key);
    const T* same = CastValue<T>(value);
    if (!same && key) detail::ThrowOtherType(*key, value, engine::FullTypeName<T>());
    return same ? *same : T();
}

template <class Dictionary>
Stored<Dictionary> GetObject(const Dictionary& dict, Key key, std::type_identity_t<Stored<Dictionary>> defaultValue) {
    const auto* value = detail::Find(dict, key);
    return value && !IsAbsent(*value) ? *value : std::move(defaultValue);
}
template <class Dictionary>
Stored<Dictionary> GetOrDefault(const Dictionary& dict, Key key,
                                std::type_identity_t<Stored<Dictionary>> defaultValue) {
    return GetObject(dict, key, std::move(defaultValue));
}
template <class T> T GetOrDefault(const ValueMap& dict, Key key, std::type_identity_t<T> defaultValue) {
    const Value* value = detail::Find(dict, key);
    const T* same = value && !value->IsNone() ? CastValue<T>(*value) : nullptr;
    return same ? *same : std::move(defaultValue);
}

// --- texts, numbers and flags

template <class D> std::string GetString(const D& dict, Key key, std::string_view defaultValue) {
    return detail::Read<std::string>(dict, key).value_or(std::string(defaultValue));
}
template <class D> std::optional<std::string> GetString(const D& dict, Key key, std::nullopt_t) {
    return detail::Read<std::string>(dict, key);
}
template <class D> std::int32_t GetInt(const D& dict, Key key, std::int32_t defaultValue) {
    return detail::Read<std::int32_t>(dict, key).value_or(defaultValue);
}
template <class D> std::int64_t GetLong(const D& dict, Key key, std::int64_t defaultValue) {
    return detail::Read<std::int64_t>(dict, key).value_or(defaultValue);
}
template <class D> double GetDouble(const D& dict, Key key, double defaultValue) {
    return detail::Read<double>(dict, key).value_or(defaultValue);
}
template <class D> float GetFloat(const D& dict, Key key, float defaultValue) {
    return static_cast<float>(GetDouble(dict, key, defaultValue));
}
template <class D> engine::Decimal GetDecimal(const D& dict, Key key, engine::Decimal defaultValue) {
    return detail::Read<engine::Decimal>(dict, key).value_or(defaultValue);
}
template <class D> bool GetBool(const D& dict, Key key, bool defaultValue) {
    return detail::Read<bool>(dict, key).value_or(defaultValue);
}

template <class D>
std::optional<std::int32_t> GetNullableInt(const D& dict, Key key, std::optional<std::int32_t> defaultValue = {}) {
    const auto value = detail::Read<std::int32_t>(dict, key);
    return value ? value : defaultValue;
}
template <class D>
std::optional<std::int64_t> GetNullableLong(const D& dict, Key key, std::optional<std::int64_t> defaultValue = {}) {
    const auto value = detail::Read<std::int64_t>(dict, key);
    return value ? value : defaultValue;
}
template <class D> std::optional<bool> GetNullableBool(const D& dict, Key key, std::optional<bool> defaultValue = {}) {
    const auto value = detail::Read<bool>(dict, key);
    return value ? value : defaultValue;
}

template <class D> std::string GetStringOrThrow(const D& dict, Key key) {
    return detail::Convert<std::string>(GetObjectOrThrow(dict, key));
}
template <class D> std::int32_t GetIntOrThrow(const D& dict, Key key) {
    return detail::Convert<std::int32_t>(GetObjectOrThrow(dict, key));
}
template <class D> std::int64_t GetLongOrThrow(const D& dict, Key key) {
    return detail::Convert<std::int64_t>(GetObjectOrThrow(dict, key));
}
template <class D> double GetDoubleOrThrow(const D& dict, Key key) {
    return detail::Convert<double>(GetObjectOrThrow(dict, key));
}
template <class D> float GetFloatOrThrow(const D& dict, Key key) {
    return static_cast<float>(GetDoubleOrThrow(dict, key));
}
template <class D> engine::Decimal GetDecimalOrThrow(const D& dict, Key key) {
    return detail::Convert<engine::Decimal>(GetObjectOrThrow(dict, key));
}
template <class D> bool GetBoolOrThrow(const D& dict, Key key) {
    return detail::Convert<bool>(GetObjectOrThrow(dict, key));
}

// --- dictionaries and lists. Those of values are shared with the one they stand in, those of a T are new: elements
// that don't convert are left out.

std::shared_ptr<ValueMap> GetDictionary(const ValueMap& dict, Key key, std::shared_ptr<ValueMap> defaultValue = {});
std::shared_ptr<ValueMap> GetDictionaryOrDefault(const ValueMap& dict, Key key);    // a new empty one
std::shared_ptr<ValueMap> GetDictionaryOrThrow(const ValueMap& dict, Key key);

// Throws engine::CastError when a value isn't a T.
template <class T> std::map<std::string, T> GetDictionaryOrDefault(const ValueMap& dict, Key key) {
    std::map<std::string, T> typed;
    const auto nested = GetDictionaryOrDefault(dict, key);
    for (const auto& [name, value] : *nested) {
        const T* same = CastValue<T>(value);
        if (!same && !value.IsNone())
            throw engine::CastError("The value for " + name + " is no " + engine::FullTypeName<T>());
        typed.emplace(name, same ? *same : T());
    }
    return typed;
}

std::shared_ptr<ValueList> GetList(const ValueMap& dict, Key key, std::shared_ptr<ValueList> defaultValue = {});
template <class T> std::vector<T> GetList(const ValueMap& dict, Key key, std::vector<T> defaultValue) {
    const auto list = GetList(dict, key);
    return list ? ListObjectToListT<T>(*list, /*throwOnError=*/false) : std::move(defaultValue);
}
template <class T> std::vector<T> GetListOrDefault(const ValueMap& dict, Key key) { return GetList<T>(dict, key, {}); }
template <class T> std::vector<T> GetListOrThrow(const ValueMap& dict, Key key) {
    const auto list = GetObjectOrThrow<std::shared_ptr<ValueList>>(dict, key);
    return list ? ListObjectToListT<T>(*list, /*throwOnError=*/true) : std::vector<T>();
}

// From a dictionary of lists: the list as it is stored.
template <TypedDictionary D> Stored<D> GetList(const D& dict, Key key, std::type_identity_t<Stored<D>> defaultValue) {
    return GetObject(dict, key, std::move(defaultValue));
}
template <TypedDictionary D> Stored<D> GetListOrDefault(const D& dict, Key key) { return GetObject(dict, key, {}); }
template <TypedDictionary D> Stored<D> GetListOrThrow(const D& dict, Key key) { return GetObjectOrThrow(dict, key); }

// --- calls the action with each entry that isn't null and converts to T. If no T is named, none is converted.

template <class T = Value>
void SafeForEach(const ValueMap& dict,
                 const std::type_identity_t<std::function<void(const std::string&, const T&)>>& action) {
    if (!ErrorHandling::Preconditions::NotNull(action)) return;
    for (const auto& [key, value] : ValueMap(dict)) {    // the action may change it
        T converted{};
        if (!value.IsNone() && ConvertValue(value, /*throwOnError=*/false, converted)) action(key, converted);
    }
}

template <class Chosen = void, class Element, class T = std::conditional_t<std::is_void_v<Chosen>, Element, Chosen>>
void SafeForEach(const std::vector<Element>& list, const std::type_identity_t<std::function<void(const T&)>>& action) {
    if (!ErrorHandling::Preconditions::NotNull(action)) return;
    for (std::size_t i = 0; i < list.size(); ++i) {
        if (IsAbsent(list[i])) continue;
        T converted{};
        if constexpr (std::same_as<Element, T>) action(converted = list[i]);
        else if (ConvertValue(list[i], /*throwOnError=*/false, converted)) action(converted);
    }
}

// --- collections of any type. One that may be absent is given by a pointer or as an optional.

namespace detail {

template <class Collection> const auto* Present(const Collection& collection) {
    if constexpr (requires { collection.begin(); }) return &collection;
    else return collection ? &std::as_const(*collection) : nullptr;
}
template <class Collection> const auto& Needed(const Collection& collection, const char* name) {
    const auto* present = Present(collection);
    if (!present) throw std::invalid_argument(name);
    return *present;
}
template <class Collection>
using Element = std::decay_t<decltype(*Present(std::declval<const Collection&>())->begin())>;

}    // namespace detail

template <class T> std::array<T, 1> Yield(T value) { return {std::move(value)}; }

template <class Collection> std::size_t CountElements(const Collection& collection) {
    const auto* present = detail::Present(collection);
    return present ? static_cast<std::size_t>(std::distance(present->begin(), present->end())) : 0;
}
template <class Collection> bool IsEmpty(const Collection& collection) {
    const auto* present = detail::Present(collection);
    return !present || present->begin() == present->end();
}

template <class Collection> std::vector<detail::Element<Collection>> ToArrayNoLinq(const Collection& collection) {
    const auto& source = detail::Needed(collection, "source");
    return {source.begin(), source.end()};
}

// The range must lie inside a vector; for other collections it is cut.
template <class Collection>
std::vector<detail::Element<Collection>> GetRange(const Collection& collection, std::size_t index, std::size_t count) {
    const std::size_t size = CountElements(collection);
    const bool fits = index <= size && count <= size - index;
    if (std::same_as<Collection, std::vector<detail::Element<Collection>>> && !fits) throw std::out_of_range("index");
    const auto first = std::next(collection.begin(), std::min(index, size));
    return {first, std::next(first, std::min(count, size - std::min(index, size)))};
}

// The first of the smallest; the comparison says whether its first argument is smaller.
template <class Collection, class T = detail::Element<Collection>>
Option<T> MinNoLinq(const Collection& collection,
                    const std::type_identity_t<std::function<bool(const T&, const T&)>>& comparison) {
    const auto& source = detail::Needed(collection, "source");
    if (!comparison) throw std::invalid_argument("comparison");
    const auto smallest = std::min_element(source.begin(), source.end(), comparison);
    return smallest == source.end() ? Option<T>::None() : Option<T>::Some(*smallest);
}

template <class Dictionary, class Mapper, class Comparer = std::less<>>
auto MapValues(const Dictionary& dictionary, const Mapper& lambda, Comparer comparer = {}) {
    const auto& source = detail::Needed(dictionary, "source");
    using Key = std::decay_t<decltype(source.begin()->first)>;
    std::map<Key, std::decay_t<decltype(lambda(source.begin()->second))>, Comparer> mapped(comparer);
    for (const auto& [key, value] : source) mapped.emplace(key, lambda(value));
    return mapped;
}

template <class A, class B> bool SameContents(const A& first, const B& second) {
    const auto* a = detail::Present(first);
    const auto* b = detail::Present(second);
    if (!a || !b) return !a && !b;
    return CountElements(*a) == CountElements(*b) && std::all_of(a->begin(), a->end(), [b](const auto& entry) {
               if constexpr (TypedDictionary<std::decay_t<decltype(*b)>>) {
                   const auto other = b->find(entry.first);
                   return other != b->end() && other->second == entry.second;
               } else {
                   const Value* other = b->Find(entry.first);
                   return other && *other == entry.second;
               }
           });
}
template <class A, class B> bool SequenceEqual(const A& first, const B& second) {
    return std::equal(first.begin(), first.end(), second.begin(), second.end());
}

template <class Dictionary> const Dictionary& AsReadOnly(const Dictionary& dictionary) { return dictionary; }

ValueMap CloneDictionary(const ValueMap& dict);    // deep
ValueList CloneList(const ValueList& list);

// --- for logs: "{ key = 1 }" and "[ 1, null ]"

template <class Collection> void GetCollectionAsString(const Collection& collection, std::string& builder);
template <class Dictionary> void GetContentsAsString(const Dictionary& dict, std::string& builder);

namespace detail {

template <class T> void AppendText(std::string& builder, const T& value) {
    if constexpr (requires { value.begin()->second; } && !std::convertible_to<T, std::string_view>)
        GetContentsAsString(value, builder);
    else if constexpr (requires { value.begin(); } && !std::convertible_to<T, std::string_view>)
        GetCollectionAsString(value, builder);
    else builder += IsAbsent(value) ? "null" : TextOf(value);
}

}    // namespace detail

template <class Collection> void GetCollectionAsString(const Collection& collection, std::string& builder) {
    builder += "[ ";
    const char* separator = "";
    for (const auto& element : collection) {
        builder += std::exchange(separator, ", ");
        detail::AppendText(builder, element);
    }
    builder += " ]";
}
template <class Dictionary> void GetContentsAsString(const Dictionary& dict, std::string& builder) {
    builder += "{ ";
    const char* separator = "";
    for (const auto& [key, value] : dict) {
        builder.append(std::exchange(separator, ", ")).append(TextOf(key)).append(" = ");
        detail::AppendText(builder, value);
    }
    builder += " }";
}
template <class Collection> std::string GetCollectionAsString(const Collection& collection) {
    std::string text;
    GetCollectionAsString(collection, text);
    return text;
}
template <class Dictionary> std::string GetContentsAsString(const Dictionary& dict) {
    std::string text;
    GetContentsAsString(dict, text);
    return text;
}

}    // namespace Vantor::Core::Util::CollectionsUtil
