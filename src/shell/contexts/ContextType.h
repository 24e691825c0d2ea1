#pragma once
#include "engine/base/enum_names.h"

namespace Tessaro {

// Whose services: those of the whole application, or of one of its three environments.
enum class ContextInitializerType { Master = 0, Login = 1, Menu = 2, Game = 3 };

// The environment the player is in; 0 before the first.
enum class ContextType { Login = 1, Menu = 2, Game = 3 };

inline const engine::EnumNames& NamesOf(ContextInitializerType) {
    using enum ContextInitializerType;
    static const auto names = engine::MakeEnumNames<ContextInitializerType>(
        {{Master, "Master"}, {Login, "Login"}, {Menu, "Menu"}, {Game, "Game"}});
    return names;
}
inline const engine::EnumNames& NamesOf(ContextType) {
    using enum ContextType;
    static const auto names = engine::MakeEnumNames<ContextType>({{Login, "Login"}, {Menu, "Menu"}, {Game, "Game"}});
    return names;
}

}    // namespace Tessaro
