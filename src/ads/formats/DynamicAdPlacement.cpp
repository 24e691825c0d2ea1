/*
 * Creates placements through the native interface, shows them in a stored area and turns native
 * messages into their events. Create() and RaiseEventForNativeMessage() use the same Kind, so that
 * Find() can look up what Register() was given. A message is split at ":", checked for its length
 * once, packed into one DAPEventArgs and then sent to the event that bears the name of its type.
 */
#include "ads/formats/DynamicAdPlacement.h"

#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Vantor::Ads::Engine {

static AdObject::Kind ExistingDAPs{"DynamicAdPlacement", NativeInterface::DestroyDAP};

std::shared_ptr<DynamicAdPlacement> DynamicAdPlacement::Create(const std::string& slotName,
                                                               const std::string& surfaceName, std::int32_t maxAdWidth,
                                                               std::int32_t maxAdHeight) {
    return Register(new DynamicAdPlacement(
        ExistingDAPs, NativeInterface::CreateDAP(slotName, surfaceName, maxAdWidth, maxAdHeight), slotName));
}

void DynamicAdPlacement::RaiseEventForNativeMessage(const std::string& message, NativeMessageType type) {
    const Fields fields = engine::Split(message, ":");
    if (const auto ad = Find<DynamicAdPlacement>(ExistingDAPs, fields, "DAP")) ad->Raise(type, fields);
}

// Every message has the hash and the surface; two types have one field more.
void DynamicAdPlacement::Raise(NativeMessageType type, const Fields& fields) {
    using Type = NativeMessageType;
    // These two types read fields[2] below, so they need three fields where the others need two.
    const bool hasDetail = type == Type::DAPFailedMemoryThreshold || type == Type::FullScreenAdDismissed;
    // Must come before the fields are read. "h:menu" is enough for DAPIconLoaded, but is dropped
    // for FullScreenAdDismissed.
    if (fields.size() < (hasDetail ? 3 : 2)) return;
    DAPEventArgs arguments(fields[1]);
    if (type == Type::DAPFailedMemoryThreshold) arguments.Stage = fields[2];
    // Just "1" counts as earned: "h:menu:1" gives true, "h:menu:true" gives false.
    if (type == Type::FullScreenAdDismissed) arguments.DidReceiveCredit = fields[2] == "1";
    // There is no default case, so a compiler that checks enum switches can point out a new type
    // without an event.
    switch (type) {
        case Type::DAPIconLoaded: return DAPIconLoaded.Raise(*this, arguments);
        case Type::DAPIconDisplayed: return DAPIconDisplayed.Raise(*this, arguments);
        case Type::DAPIconClicked: return DAPIconClicked.Raise(*this, arguments);
        case Type::DAPIconFailedToDisplay: return DAPIconFailedToDisplay.Raise(*this, arguments);
        case Type::DAPFailedMemoryThreshold: return DAPFailedMemoryThreshold.Raise(*this, arguments);
        case Type::FullScreenAdDisplayed: return FullScreenAdDisplayed.Raise(*this, arguments);
        case Type::FullSreenAdClicked: return FullSreenAdClicked.Raise(*this, arguments);
        case Type::FullScreenAdFailedToDisplay: return FullScreenAdFailedToDisplay.Raise(*this, arguments);
        case Type::FullScreenAdFailedToLoad: return FullScreenAdFailedToLoad.Raise(*this, arguments);
        case Type::FullScreenAdLoaded: return FullScreenAdLoaded.Raise(*this, arguments);
        case Type::FullScreenAdDismissed: return FullScreenAdDismissed.Raise(*this, arguments);
    }
}

// Uses the area of the last SetPosition(), or a default-constructed AdArea if there was none.
void DynamicAdPlacement::Show() {
    engine::console.Plain(
        engine::Format("show DAP x {0} y {1} w {2} h {3}", _area.X, _area.Y, _area.Width, _area.Height));
    NativeInterface::ShowDAP(Handle(), _area);
}

}    // namespace Vantor::Ads::Engine
