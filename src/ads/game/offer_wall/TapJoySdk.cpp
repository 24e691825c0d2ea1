/*
 * Connects the native Tapjoy class to C++: calls go out by method name, and one listener turns the
 * native callbacks into events. The constructor registers that listener, so Connect and the other
 * calls come after it. Connect, SetUserId and the content requests return nothing here; their
 * outcome arrives through the events in the notifications object.
 */
#include "ads/game/offer_wall/TapJoySdk.h"

#include "engine/device/bridge.h"

namespace Tessaro {

static constexpr const char* TapJoyClass = "Tapjoy";

// These methods forward to the native placement by name, so a misspelt name isn't caught when the
// code is compiled.
std::string TapJoySdk::Placement::Name() const { return _object->Call<std::string>("name"); }
bool TapJoySdk::Placement::IsContentReady() const { return _object->Call<bool>("isContentReady"); }
void TapJoySdk::Placement::RequestContent() const { _object->Call("requestContent"); }
void TapJoySdk::Placement::ShowContent() const { _object->Call("showContent"); }

// To be asked before constructing a TapJoySdk, whose constructor looks the class up and calls it
// at once.
bool TapJoySdk::IsPresent() { return engine::HasNativeClass(TapJoyClass); }

TapJoySdk::TapJoySdk() : _class(engine::NativeClass(TapJoyClass)) {
    // The native side may keep the listener longer than this object lives. Holding the
    // notifications weakly turns a late callback into nothing instead of a use of freed memory.
    const std::weak_ptr<Notifications> weak = _notifications;
    // Builds a callback for an event without arguments. The pointer to member picks the event, so
    // plain(&Notifications::ConnectSuccess) raises ConnectSuccess; the lock keeps the
    // notifications alive during the call.
    const auto plain = [weak](engine::Event<> Notifications::* event) {
        return [weak, event] {
            if (const auto notifications = weak.lock()) (*notifications.*event).Raise();
        };
    };
    // Does the same for events about a placement, wrapping the native link in a temporary
    // Placement. A handler that needs it after the call must keep a copy, not the reference.
    const auto withPlacement = [weak](engine::Event<const Placement&> Notifications::* event) {
        return [weak, event](const engine::NativeLink& placement) {
            if (const auto notifications = weak.lock()) (*notifications.*event).Raise(Placement(placement));
        };
    };
    const auto onSetUserIdFailure = [weak](const std::string& error) {
        if (const auto notifications = weak.lock()) notifications->SetUserIdFailure.Raise(error);
    };
    // The keys are the callback names of the native listener and must match them exactly.
    _class->Call("setListener", engine::NativeProxy({
                                    {"onConnectSuccess", plain(&Notifications::ConnectSuccess)},
                                    {"onConnectFailure", plain(&Notifications::ConnectFailure)},
                                    {"onSetUserIdSuccess", plain(&Notifications::SetUserIdSuccess)},
                                    {"onSetUserIdFailure", onSetUserIdFailure},
                                    {"onContentReady", withPlacement(&Notifications::ContentReady)},
                                    {"onContentShow", withPlacement(&Notifications::ContentShown)},
                                    {"onContentDismiss", withPlacement(&Notifications::ContentDismissed)},
                                }));
}

void TapJoySdk::Connect(const std::string& sdkKey) const { _class->Call("connect", sdkKey); }
bool TapJoySdk::IsConnected() const { return _class->Call<bool>("isConnected"); }
void TapJoySdk::SetUserId(const std::string& userId) const { _class->Call("setUserId", userId); }

// Wraps the native object that the call returns; content is requested separately, through
// RequestContent.
TapJoySdk::Placement TapJoySdk::CreatePlacement(const std::string& name) const {
    return Placement(_class->Call<engine::NativeLink>("createPlacement", name));
}

}    // namespace Tessaro
