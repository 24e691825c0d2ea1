/*
 * Reports what became of an ad that the application draws, passing each report to the native side
 * under the loader's handle and the line item id. Dispose() asks for the native object to be
 * destroyed; the destructor only warns, so the owner has to call Dispose() itself.
 */
#include "ads/formats/CustomContent.h"

#include <utility>

#include "ads/bridge/Logger.h"
#include "ads/bridge/NativeInterface.h"

namespace Vantor::Ads::Engine {

CustomContent::CustomContent(NativeHandle loader, std::string lineItemId, std::string slotName,
                             std::string payloadString)
    : lineItemId(std::move(lineItemId))
    , slotName(std::move(slotName))
    , JSONPayloadString(std::move(payloadString))
    , _loader(std::move(loader)) {}

CustomContent::~CustomContent() {
    if (!_disposed) Logger::LogWarning("Dispose() has not been called. The Custom Content object is leaking.");
}

void CustomContent::TrackDisplayed() { NativeInterface::TrackDisplayedCustomContent(_loader, lineItemId); }

void CustomContent::TrackFailedToDisplay(const std::string& message) {
    NativeInterface::TrackFailedToDisplayCustomContent(_loader, lineItemId, message);
}

void CustomContent::TrackClicked(const std::string& url) {
    NativeInterface::TrackClickedCustomContent(_loader, lineItemId, url);
}

void CustomContent::TrackAndHandleClicked(const std::string& url) {
    NativeInterface::HandleAndTrackClickedCustomContent(_loader, lineItemId, url);
}

void CustomContent::Dispose() {
    // The flag is set before the native call and its old value decides, so a second Dispose() does
    // nothing.
    if (!std::exchange(_disposed, true)) NativeInterface::DestroyCustomContent(_loader, lineItemId);
}

}    // namespace Vantor::Ads::Engine
