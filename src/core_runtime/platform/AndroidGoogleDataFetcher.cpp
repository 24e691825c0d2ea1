#include "core_runtime/platform/AndroidGoogleDataFetcher.h"

#include "engine/device/bridge.h"

namespace Vantor::Core::Platform::AndroidGoogleDataFetcher {

void RequestAdvertisingId(Callback callback) {
    const auto onResult = [callback = std::move(callback)](std::optional<std::string> advertisingId, bool isLimited) {
        if (callback) callback(advertisingId.value_or(""), isLimited);
    };
    engine::NewNative("AdvertisingIdFetcher")
        ->Call("requestAdvertisingId", engine::NativeProxy({{"onResult", onResult}}));
}

}    // namespace Vantor::Core::Platform::AndroidGoogleDataFetcher
