#pragma once
#include "core_runtime/util/NamedNumber.h"

namespace Vantor::Core::Util {

// The kind of device or platform that the client runs on.
class ClientId : public NamedNumber<ClientId> {
public:
    ClientId(std::int32_t value, std::string name);    // without a name it is "Unknown (5)"
    operator std::int32_t() const { return _value; }

    static const ClientId Unknown, Web, iPhone, iPad, AndroidPhone, AndroidTablet, Kindle, PC, MAC, ArmMAC, WP8, Metro,
        WebGLFacebook, DotNetCore;
};

inline const ClientId ClientId::Unknown(-1, "Unknown"), ClientId::Web(1, "Web"), ClientId::iPhone(2, "iPhone"),
    ClientId::iPad(25, "iPad"), ClientId::AndroidPhone(3, "AndroidPhone"), ClientId::AndroidTablet(13, "AndroidTablet"),
    ClientId::Kindle(24, "Kindle"), ClientId::PC(273, "PC"), ClientId::MAC(274, "MAC"), ClientId::ArmMAC(275, "ArmMAC"),
    ClientId::WP8(26, "WP8"), ClientId::Metro(27, "Metro"), ClientId::WebGLFacebook(438, "WebGLFacebook"),
    ClientId::DotNetCore(348, "DotNetCore");

}    // namespace Vantor::Core::Util

template <> struct std::hash<Vantor::Core::Util::ClientId> {
    std::size_t operator()(const Vantor::Core::Util::ClientId& id) const { return static_cast<std::int32_t>(id); }
};
