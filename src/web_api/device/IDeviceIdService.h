#pragma once
#include <string>

#include "engine/base/event.h"

namespace Tessaro {

struct IDeviceIdFetcherService {
    virtual ~IDeviceIdFetcherService() = default;
    engine::Event<> OnFetchCompleted;
    virtual void FetchDeviceId() = 0;
};

// The id by which the backend recognises a guest. Empty until it was fetched.
struct IDeviceIdProviderService {
    virtual ~IDeviceIdProviderService() = default;
    virtual std::string DeviceId() const = 0;
    virtual std::string UniqueDeviceId() const = 0;
    virtual std::string CrossDeviceId() const = 0;
};

}    // namespace Tessaro
