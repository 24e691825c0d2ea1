#pragma once
#include <cstdint>
#include <string_view>

// Where transfers would be counted. Both counters are off for good: ask IsEnabled before working out a size.
namespace Vantor::Core::Util::Storage::Profiling::StorageProfiler {

constexpr bool IsEnabled() { return false; }
constexpr bool TryActivate() { return false; }
inline void RegisterStorageInputTransfer(std::string_view /*file*/, std::uint64_t /*dataSize*/) {}
inline void RegisterStorageOutputTransfer(std::string_view /*file*/, std::uint64_t /*dataSize*/) {}

}  // namespace Vantor::Core::Util::Storage::Profiling::StorageProfiler

namespace Vantor::Core::Net::Profiling::NetworkProfiler {

constexpr bool IsEnabled() { return false; }
constexpr bool TryActivate() { return false; }
inline void RegisterNetworkIncomingTransfer(std::string_view /*url*/, std::uint64_t /*dataSize*/) {}
inline void RegisterNetworkOutgoingTransfer(std::string_view /*url*/, std::uint64_t /*dataSize*/) {}

}  // namespace Vantor::Core::Net::Profiling::NetworkProfiler
