/*
 * Turns native messages about custom content into events on the loader they belong to.
 * RaiseEventForNativeMessage() splits the text at "|" and lets Find() choose the loader from the
 * fields; Raise() then takes the event's data from fields[1] on. Line items are nested fields
 * split at ":", with a Base64 payload, and become CustomContent objects that get this loader's
 * handle.
 */
#include "ads/formats/CustomContentLoader.h"

#include "engine/base/bytes.h"
#include "engine/base/console.h"
#include "engine/base/text.h"

namespace Vantor::Ads::Engine {

static AdObject::Kind ExistingLoaders{"CustomContentLoader", NativeInterface::DestroyCustomContentLoader};

std::shared_ptr<CustomContentLoader> CustomContentLoader::Create() {
    return Register(new CustomContentLoader(ExistingLoaders, NativeInterface::CreateCustomContentLoader(), ""));
}

void CustomContentLoader::loadCustomContent(const std::string& adSlotName) {
    // Load events name the slot from the message, not from here, so a second load doesn't relabel
    // a late answer to the first.
    _slotName = adSlotName;
    NativeInterface::LoadCustomContent(Handle(), adSlotName);
}

void CustomContentLoader::RaiseEventForNativeMessage(const std::string& message, NativeMessageType type) {
    const Fields fields = engine::Split(message, "|");
    if (const auto loader = Find<CustomContentLoader>(ExistingLoaders, fields, /*nameInWarning=*/nullptr))
        loader->Raise(type, fields);
}

void CustomContentLoader::Raise(NativeMessageType type, const Fields& fields) {
    using Type = NativeMessageType;
    ClickEventArgs click;    // stays empty when the number of fields is wrong
    switch (type) {
        case Type::ContentLoaded:
            // Two fields are enough and give an empty list. Without a handler the payloads aren't
            // decoded at all.
            if (fields.size() > 1 && ContentLoaded.HasHandlers())
                ContentLoaded.Raise(*this, CreateCustomContent(fields));
            return;
        case Type::ContentFailedToLoad:
            if (fields.size() > 2)
                ContentFailedToLoad.Raise(*this,
                                          {.customContents = {}, .errorMessage = fields[2], .adSlotName = fields[1]});
            return;
        case Type::HandledClick:
            // The count must match exactly; otherwise the event still goes out with empty
            // arguments, whereas a short load message is dropped.
            if (fields.size() == 4) click = {fields[1], fields[2], fields[3], ""};
            return HandledClick.Raise(*this, click);
        case Type::FailedHandleClick:
            if (fields.size() == 5) click = {fields[1], fields[2], fields[3], fields[4]};
            return FailedHandleClick.Raise(*this, click);
    }
}

CustomContentLoader::ContentLoadedEventArgs CustomContentLoader::CreateCustomContent(const Fields& fields) const {
    ContentLoadedEventArgs loaded;
    loaded.adSlotName = fields[1];
    for (auto item = fields.begin() + 2; item != fields.end(); ++item) {
        const Fields parts = engine::Split(*item, ":");    // line item, slot, payload
        // For "12:top:e30=" the parts are the id "12", the slot "top" and a payload that decodes
        // to "{}".
        const auto bytes = parts.size() > 2 ? engine::FromBase64(parts[2]) : std::nullopt;
        if (!bytes) {
            // An unreadable item is left out by itself; the others are still delivered.
            engine::console.Error("A line item of " + loaded.adSlotName + " can't be read: " + *item);
            continue;
        }
        const std::string payload = engine::RepairUtf8(engine::ToText(*bytes));
        engine::console.Plain(payload);
        loaded.customContents.push_back(std::make_shared<CustomContent>(Handle(), parts[0], parts[1], payload));
    }
    return loaded;
}

}    // namespace Vantor::Ads::Engine
