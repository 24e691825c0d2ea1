#pragma once
#include "core_runtime/util/NamedNumber.h"

namespace Vantor::Core::Util {

// The social network or account system that a user signed in with. Numbers from outside may be new to us.
class Snid : public NamedNumber<Snid> {
public:
    Snid(std::int32_t value, std::string name);    // a number's first name is the one it is known by
    static Snid GetOrCreateSnid(std::int32_t value, std::string name);    // under the name it is known by, if any
    explicit operator std::int32_t() const { return _value; }

    static const Snid Facebook, Twitter, Vantor, Email, GooglePlus, GoogleGames, Anonymous, WindowsPhone,
        AppleGameCenter, Steam, AmazonGameCircle, EmailLogin, VantorLogin, KabGameAccount, Meridane, KabUserAccount,
        SignInWithApple, Line, SignInWithGoogle;
};

inline const Snid Snid::Facebook(1, "Facebook"), Snid::Twitter(13, "Twitter"), Snid::Vantor(18, "Vantor"),
    Snid::Email(19, "Email"), Snid::GooglePlus(21, "GooglePlus"), Snid::GoogleGames(39, "GoogleGames"),
    Snid::Anonymous(24, "Anonymous"), Snid::WindowsPhone(33, "WindowsPhone"),
    Snid::AppleGameCenter(36, "AppleGameCenter"), Snid::Steam(37, "Steam"),
    Snid::AmazonGameCircle(38, "AmazonGameCircle"), Snid::EmailLogin(40, "EmailLogin"),
    Snid::VantorLogin = Snid::EmailLogin, Snid::KabGameAccount(47, "KabGameAccount"), Snid::Meridane(48, "Meridane"),
    Snid::KabUserAccount(51, "KabUserAccount"), Snid::SignInWithApple(54, "SignInWithApple"), Snid::Line(56, "Line"),
    Snid::SignInWithGoogle(65, "SignInWithGoogle");

}    // namespace Vantor::Core::Util

template <> struct std::hash<Vantor::Core::Util::Snid> {
    std::size_t operator()(const Vantor::Core::Util::Snid& id) const { return static_cast<std::int32_t>(id); }
};
