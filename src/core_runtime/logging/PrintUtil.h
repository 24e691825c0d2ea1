#pragma once
#include "core_runtime/util/TextOf.h"

// Lists and maps for logs: "[ { 1 } { 2 } ]" and "[ { a=1 }, { b=2 } ]". A range of pairs counts as a map.
namespace Vantor::Core::Sorvel::PrintUtil {

inline constexpr const char *NullResult = "(null)", *EmptyDictionary = "[  ]", *Exception = "(exceptionThrown)";

template <class T> std::string ConvertToString(const T& value);

template <class Collection> std::string CollectionToString(const Collection& collection) {
    std::string text;
    if constexpr (requires {
                      collection.begin()->first;
                      collection.begin()->second;
                  }) {
        for (const auto& [key, value] : collection)
            text += (text.empty() ? "{ " : ", { ") + Util::TextOf(key) + "=" + ConvertToString(value) + " }";
        return text.empty() ? EmptyDictionary : "[ " + text + " ]";
    } else {
        for (const auto& element : collection) text += "{ " + ConvertToString(element) + " } ";
        return "[ " + text + "]";
    }
}

// A collection whose kind is known only at run time.
inline std::string CollectionToStringNonGeneric(const engine::Value& collection) { return ConvertToString(collection); }

template <class T> std::string ConvertToString(const T& value) {
    try {
        if constexpr (std::same_as<T, engine::Value>) {
            if (const auto map = value.Map()) return CollectionToString(*map);
            if (const auto list = value.List()) return CollectionToString(*list);
        }
        if (Util::IsAbsent(value)) return NullResult;
        if constexpr (std::convertible_to<T, std::string_view>) return std::string(std::string_view(value));
        else if constexpr (requires {
                               value.begin();
                               value.end();
                           })
            return CollectionToString(value);
        else if constexpr (requires { *value; }) return ConvertToString(*value);
        else return Util::TextOf(value);
    } catch (...) { return Exception; }
}

}    // namespace Vantor::Core::Sorvel::PrintUtil
