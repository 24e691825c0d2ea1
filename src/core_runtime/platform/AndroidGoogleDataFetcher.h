#pragma once
#include <functional>
#include <string>

namespace Vantor::Core::Platform::AndroidGoogleDataFetcher {

using Callback = std::function<void(const std::string& advertisingId, bool isLimitAdTrackingEnabled)>;

// The answer comes later, or never. Throws if the native AdvertisingIdFetcher is missing.
void RequestAdvertisingId(Callback callback);

}    // namespace Vantor::Core::Platform::AndroidGoogleDataFetcher
