#pragma once
#include <string>
#include <typeindex>
#include <typeinfo>

namespace engine {

// A type's name for logs and counts: "Vantor.Core.Util.TypeLookup", and "TypeLookup".
std::string FullTypeName(std::type_index type);
std::string ShortTypeName(std::type_index type);
template <class T> std::string FullTypeName() { return FullTypeName(typeid(T)); }
template <class T> std::string ShortTypeName() { return ShortTypeName(typeid(T)); }

}    // namespace engine
