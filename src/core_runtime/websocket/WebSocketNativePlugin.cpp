/*
 * Receives web socket events from the host as dictionaries and raises them as those of
 * WebSocketBase. Connect registers a callback and keeps the reference it gets, PluginCallback
 * decodes what arrives there, and Dispose unregisters it.
 */
#include "core_runtime/websocket/WebSocketNativePlugin.h"

#include "core_runtime/util/CollectionsUtil.h"
#include "engine/base/format.h"

namespace Vantor::Core::WebSocket {

using PlatformUtil::PluginCallbackBridge;
using namespace Util::CollectionsUtil;

void WebSocketNativePlugin::Connect(const std::string&, const std::vector<std::string>&) {
    // Without this, a second Connect would lose the earlier reference, and that callback could no
    // longer be unregistered.
    Dispose();
    // The bridge gets only a weak pointer, so a registration doesn't keep this object alive.
    const auto callback = [weak = weak_from_this()](const auto& result) {
        if (const auto self = weak.lock()) self->PluginCallback(result);
    };
    _reference = PluginCallbackBridge::RegisterPluginCallback(callback);
}

void WebSocketNativePlugin::Dispose() {
    // The reference is emptied as it is taken, so a further Dispose, such as the destructor's,
    // does nothing.
    if (const auto reference = std::exchange(_reference, {})) PluginCallbackBridge::UnregisterCallback(reference);
}

// The type decides how the data is read: "string" is taken as it stands, "byte[]" is decoded from
// Base64, and others throw.
static WebSocketMessageEventArgs ReadMessage(const ValueMap& event) {
    const std::string type = GetStringOrThrow(event, "type"), data = GetStringOrThrow(event, "data");
    if (type == "string") return {data};
    if (type != "byte[]") throw std::runtime_error(engine::Format("Unexpected message data type {0}", type));
    const auto bytes = engine::FromBase64(data);
    if (!bytes) throw engine::FormatError("The message is no Base64 text");
    return {*bytes};
}

static WebSocketCloseEventArgs ReadClose(const ValueMap& event) {
    return {Util::ConvertInvariant::ToUInt16(GetLongOrThrow(event, "code")), GetStringOrThrow(event, "reason"),
            GetBoolOrThrow(event, "wasClean")};
}

void WebSocketNativePlugin::PluginCallback(const PlatformUtil::PluginCallbackResult& result) {
    // A result with an error or without a dictionary raises nothing, not even OnError.
    const auto event = result.HasError() ? nullptr : result.DataAsDictionary();
    if (!event) return;
    try {
        // The numbers follow EventType: 1 is Open and 3 is Close. A missing number counts as 0,
        // Unknown, and is ignored like one out of range.
        switch (static_cast<EventType>(GetInt(*event, "eventType", 0))) {
            case EventType::Open: return OnOpen.RaiseGuarded();
            // The message is read in full before the event is raised, so no handler sees a
            // half-read one.
            case EventType::Message: return OnMessage.RaiseGuarded(ReadMessage(*event));
            case EventType::Close: return OnClose.RaiseGuarded(ReadClose(*event));
            case EventType::Error: return OnError.RaiseGuarded();
            default: return;
        }
    } catch (const std::runtime_error&) {}    // a broken event is ignored
}

}    // namespace Vantor::Core::WebSocket
