#pragma once
#include <string>

namespace Tessaro {

// Does what a link into the application asks for, once the player is past the login.
struct IDeepLinkService {
    virtual ~IDeepLinkService() = default;
    virtual void SetDeeplink(const std::string& url) = 0;    // an empty one does nothing
};

}    // namespace Tessaro
