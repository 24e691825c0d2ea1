#pragma once
#include "engine/net/tcp.h"

namespace Vantor::Core::Net {

class IDnsResolver {
public:
    virtual ~IDnsResolver() = default;
    virtual engine::Task<std::vector<std::string>> GetHostAddressesAsync(const std::string& host) = 0;
};

class DnsResolver : public IDnsResolver {
public:
    engine::Task<std::vector<std::string>> GetHostAddressesAsync(const std::string& host) override {
        return engine::LookUpHost(host);
    }
};

}    // namespace Vantor::Core::Net
