#pragma once
#include <cstdint>
#include <string_view>

// Where file operations register their transfers. It is off in this client, and drops them.
namespace Vantor::Core::Util::Storage::Profiling::StorageProfiler {

constexpr bool IsEnabled() { return false; }
constexpr bool TryActivate() { return false; }
inline void RegisterStorageInputTransfer(std::string_view /*file*/, std::uint64_t /*dataSize*/) {}
inline void RegisterStorageOutputTransfer(std::string_view /*file*/, std::uint64_t /*dataSize*/) {}

}    // namespace Vantor::Core::Util::Storage::Profiling::StorageProfiler
