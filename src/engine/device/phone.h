#pragma once
#include <string>

namespace engine {

// A phone's classes that describe the device, as this machine can answer them: DeviceInfo, AdvertisingIdFetcher, Player
// (its activity) and GoogleApiAvailability. Called once at the start; tests may register others over them.
void RegisterPhoneClasses();

// What AdvertisingIdFetcher answers. It never does while this is empty.
inline std::string advertisingId;

}    // namespace engine
