#pragma once
#include <cstdint>
#include <string_view>

// Where requests would register their transfers. It is off in this client, and drops them.
namespace Vantor::Core::Net::Profiling::NetworkProfiler {

constexpr bool IsEnabled() { return false; }
constexpr bool TryActivate() { return false; }
inline void RegisterNetworkIncomingTransfer(std::string_view /*url*/, std::uint64_t /*dataSize*/) {}
inline void RegisterNetworkOutgoingTransfer(std::string_view /*url*/, std::uint64_t /*dataSize*/) {}

}    // namespace Vantor::Core::Net::Profiling::NetworkProfiler
