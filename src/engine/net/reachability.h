#pragma once
#include <optional>
#include <string>

namespace engine {

enum class Reachability { None, Carrier, LocalNetwork };

// Polled by callers. Any thread.
Reachability GetReachability();

bool IsLoopbackUrl(const std::string& url);    // of HTTP or a web socket, to this machine

// A machine with loopback only is offline, unless the stand-in servers run on it.
void CountLoopbackAsNetwork(bool count);
void SetReachability(std::optional<Reachability> value);    // for tests; without one the machine is asked again

}    // namespace engine
