/*
 * Turns a type into a readable dotted name by demangling it with the C++ ABI and rewriting the
 * separators; the short name is cut from the full one.
 */
#include "engine/base/type_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

namespace {

// `what` must not be empty.
void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
    for (std::size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
}

}    // namespace

std::string FullTypeName(std::type_index type) {
    const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                       std::free);
    std::string name = plain ? plain.get() : type.name();
    // Must come first: it looks for "::", which the next step replaces.
    ReplaceAll(name, "(anonymous namespace)::", "");
    ReplaceAll(name, "::", ".");
    return name;
}

std::string ShortTypeName(std::type_index type) {
    std::string name = FullTypeName(type);
    // Dots in template arguments don't count: "a.Box<b.Item>" gives "Box<b.Item>".
    const std::size_t dot = name.substr(0, name.find('<')).rfind('.');
    return dot == std::string::npos ? name : name.substr(dot + 1);
}

}    // namespace engine
