#pragma once
#include <string>

#include "engine/base/enum_names.h"

namespace Tessaro {

enum class LoginType { None = 0, Guest = 1, Facebook = 2, Apple = 3, TestUser = 4 };

inline const engine::EnumNames& NamesOf(LoginType) {
    using enum LoginType;
    static const auto names = engine::MakeEnumNames<LoginType>(
        {{None, "None"}, {Guest, "Guest"}, {Facebook, "Facebook"}, {Apple, "Apple"}, {TestUser, "TestUser"}});
    return names;
}

// The names of login types in the web login. A test user signs in as a Facebook one.
struct LoginTypeExtensions {
    static const char* Value(LoginType type) {
        switch (type) {
            case LoginType::Guest: return "guest";
            case LoginType::Facebook:
            case LoginType::TestUser: return "facebook";
            case LoginType::Apple: return "apple";
            default: return "";
        }
    }
};

// What is remembered since the program started.
struct SessionModel {
    int GameCountInSession = 0;
    LoginType LastLoginType = LoginType::None;    // a reconnect logs in the same way
    bool IsUpdateChecked = false;
    std::string LoginRefusal;    // why the latest login was refused, until the login screen has told the player
    void IncrementGameCount() { ++GameCountInSession; }
};

}    // namespace Tessaro
