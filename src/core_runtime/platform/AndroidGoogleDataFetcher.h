#pragma once
#include <functional>
#include <string>

namespace Vantor::Core::Platform::AndroidGoogleDataFetcher {

using Callback = std::function<void(const std::string& advertisingId, bool isLimitAdTrackingEnabled)>;

// The answer comes later, or never. Throws where there is nobody to ask.
void RequestAdvertisingId(Callback callback);

}    // namespace Vantor::Core::Platform::AndroidGoogleDataFetcher
