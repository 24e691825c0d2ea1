#pragma once
#include <string>
#include <type_traits>

#include "engine/base/enum_names.h"
#include "engine/base/format.h"
#include "engine/base/type_name.h"

namespace Vantor::Core::Util {

// Whether a value of any type is null: an empty pointer, optional or function.
template <class T> bool IsAbsent(const T& value) {
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) return false;
    else if constexpr (requires { value.IsNone(); }) return value.IsNone();
    else if constexpr (std::is_constructible_v<bool, const T&>) return !static_cast<bool>(value);
    else return false;
}

// Whether TextOf gives the value itself, and not the number of an enumeration without names or the name of a type.
template <class T> constexpr bool HasText() {
    if constexpr (engine::HasOwnText<T>) return true;
    else if constexpr (std::is_enum_v<T>) return false;
    else if constexpr (std::is_constructible_v<engine::Value, const T&>) return true;
    else if constexpr (requires(const T& value) { *value; })
        return HasText<std::remove_cvref_t<decltype(*std::declval<const T&>())>>();
    else return false;
}
template <class T>
concept Textual = HasText<T>();

// A value of any type as logs and messages show it; empty for none.
template <class T> std::string TextOf(const T& value) {
    if constexpr (std::is_enum_v<T> && !engine::NamedEnum<T>) return std::to_string(static_cast<long long>(value));
    else if constexpr (engine::HasOwnText<T>) return engine::OwnText(value);
    else if constexpr (std::is_constructible_v<engine::Value, const T&>) return engine::ValueText(engine::Value(value));
    else if constexpr (requires { *value; }) return IsAbsent(value) ? std::string() : TextOf(*value);
    else return engine::FullTypeName<T>();
}

}    // namespace Vantor::Core::Util
