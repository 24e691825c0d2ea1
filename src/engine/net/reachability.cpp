#include "engine/net/reachability.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

#include <atomic>
#include <memory>
#include <optional>
#include <string_view>

#include "engine/base/regex.h"

namespace engine {
namespace {

std::atomic<bool> loopbackCounts = false;
std::atomic<std::optional<Reachability>> fixed;

// False for link-local IPv6, which a machine has without any network.
bool LeadsOut(const sockaddr* address) {
    if (!address || address->sa_family != AF_INET6) return address && address->sa_family == AF_INET;
    return !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(address)->sin6_addr);
}

}    // namespace

Reachability GetReachability() {
    if (const auto value = fixed.load()) return *value;
    if (loopbackCounts) return Reachability::LocalNetwork;
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return Reachability::LocalNetwork;    // can't tell: let requests find out
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all(first, freeifaddrs);
    Reachability best = Reachability::None;
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        const std::string_view name = entry->ifa_name;
        const bool runs = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        if (!runs || !LeadsOut(entry->ifa_addr)) continue;
        if (!name.starts_with("ww") && !name.starts_with("ppp")) return Reachability::LocalNetwork;
        best = Reachability::Carrier;    // a mobile modem
    }
    return best;
}

bool IsLoopbackUrl(const std::string& url) {
    // Never freed: the web thread asks until the globals are gone.
    static const Regex& loopback =
        *new Regex(R"(^(http|ws)s?://(localhost|127(\.\d{1,3}){3}|\[::1\])(:\d+)?(/|\?|$))", /*ignoreCase=*/true);
    return loopback.Matches(url);
}

void CountLoopbackAsNetwork(bool count) { loopbackCounts = count; }
void SetReachability(std::optional<Reachability> value) { fixed = value; }

}    // namespace engine
