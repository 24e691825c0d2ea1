/*
 * Wraps a native options object and passes each switch straight to it. No values are kept here, so
 * there is nothing to read back.
 */
#pragma once
#include "ads/bridge/NativeInterface.h"

namespace Vantor::Ads::Engine {

// The SDK's switches. Every change goes to the native object at once.
class AdClientConfigOptions {
public:
    // Created with the object and const, so one options object cannot be assigned to another.
    // AdsRunner::Start hands this handle to the native side.
    const NativeHandle Handle = NativeInterface::CreateClientConfigOptions();

    void SetDevelopmentModeEnabled(bool enabled) { NativeInterface::SetDevelopmentModeEnabled(Handle, enabled); }
    void SetStandInAdLoadEnabled(bool enabled) { NativeInterface::SetStandInAdLoadEnabled(Handle, enabled); }
    void SetContinueLoadingI12Enabled(bool enabled) { NativeInterface::SetContinueLoadingEnabled(Handle, enabled); }
    void SetNetworksTestModeEnabled(bool enabled) { NativeInterface::SetNetworksTestModeEnabled(Handle, enabled); }
    void SetAutomatedInAppPurchaseTrackingEnabled(bool enabled) {
        NativeInterface::SetAutomatedInAppPurchaseTrackingEnabled(Handle, enabled);
    }
};

}    // namespace Vantor::Ads::Engine
