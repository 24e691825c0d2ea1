#pragma once
#include <string>

#include "ads/bridge/NativeHandle.h"

namespace Vantor::Ads::Engine {

// One ad ("line item") that the application draws itself, and reports on.
class CustomContent {
public:
    CustomContent(NativeHandle loader, std::string lineItemId, std::string slotName, std::string payloadString);
    CustomContent(const CustomContent&) = delete;
    ~CustomContent();

    const std::string lineItemId, slotName, JSONPayloadString;

    void TrackDisplayed();
    void TrackFailedToDisplay(const std::string& message);
    void TrackClicked(const std::string& url);
    // The SDK opens the URL; CustomContentLoader raises an event with the result.
    void TrackAndHandleClicked(const std::string& url);
    void Dispose();

private:
    const NativeHandle _loader;
    bool _disposed = false;
};

}    // namespace Vantor::Ads::Engine
