#pragma once
#include <optional>
#include <string>

#include "core_runtime/util/HttpQSCollection.h"

namespace Vantor::Payments::IAP::Impl {

// The address that takes a signed-in player from a deep link into the web store.
class WebStoreLink {
public:
    // What is absent or empty is left out of the address, but for the token.
    struct Buyer {
        std::string Token;
        std::optional<std::string> PlayerId = {};
        std::string Currency = {}, Country = {};
        std::optional<std::string> Locale = {};
    };

    explicit WebStoreLink(const std::string& deepLink);    // throws engine::FormatError when it is no address

    std::string Parameter(const std::string& name) const;    // of the deep link; empty when it is missing or blank
    std::string For(const std::string& baseUrl, const Buyer& buyer) const;    // holds the token: not for logs

private:
    Core::Util::HttpQSCollection _query;
};

}    // namespace Vantor::Payments::IAP::Impl
