/*
 * Declares the loader that asks for a slot's line items and reports the outcome through events.
 * After Create(), attach handlers before calling loadCustomContent(), because a loaded message
 * that finds no handler is dropped without building its items.
 */
#pragma once
#include "ads/formats/AdObject.h"
#include "ads/formats/CustomContent.h"

namespace Vantor::Ads::Engine {

// Fetches the line items of a slot. Its slot name is that of the last load.
class CustomContentLoader : public AdObject {
public:
    enum class NativeMessageType { ContentLoaded, ContentFailedToLoad, HandledClick, FailedHandleClick };
    // One type serves both outcomes: a load fills customContents, a failure fills errorMessage,
    // and adSlotName is set in both.
    struct ContentLoadedEventArgs {
        std::vector<std::shared_ptr<CustomContent>> customContents;
        std::string errorMessage, adSlotName;
    };
    // errorMessage stays empty for HandledClick.
    struct ClickEventArgs {
        std::string adSlotName, lineItemId, urlString, errorMessage;
    };

    AdEvent<ContentLoadedEventArgs> ContentFailedToLoad, ContentLoaded;
    AdEvent<ClickEventArgs> HandledClick, FailedHandleClick;

    static std::shared_ptr<CustomContentLoader> Create();

    void loadCustomContent(const std::string& adSlotName);

    static void RaiseEventForNativeMessage(const std::string& message, NativeMessageType type);

private:
    using AdObject::AdObject;
    void Raise(NativeMessageType type, const Fields& fields);
    ContentLoadedEventArgs CreateCustomContent(const Fields& fields) const;    // without broken items
};

}    // namespace Vantor::Ads::Engine
