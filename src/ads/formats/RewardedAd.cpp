/*
 * Creates rewarded ads and turns native messages split at ":" into their events. The order of the
 * fields depends on the type, so Raise() reads them case by case, and a message too short for its
 * event raises nothing. Only a dismissal reads a credit from the message.
 */
#include "ads/formats/RewardedAd.h"

#include "engine/base/text.h"

namespace Vantor::Ads::Engine {

static AdObject::Kind ExistingRewardeds{"RewardedAd", NativeInterface::DestroyRewardedAd};

std::shared_ptr<RewardedAd> RewardedAd::Create(const std::string& slotName) {
    return Register(new RewardedAd(ExistingRewardeds, NativeInterface::CreateRewardedAd(slotName), slotName));
}

void RewardedAd::RaiseEventForNativeMessage(const std::string& message, NativeMessageType type) {
    const Fields fields = engine::Split(message, ":");
    if (const auto ad = Find<RewardedAd>(ExistingRewardeds, fields, "RewardedAd")) ad->Raise(type, fields);
}

void RewardedAd::Raise(NativeMessageType type, const Fields& fields) {
    using Type = NativeMessageType;
    const auto raiseAtSurface = [&](const AdEvent<RewardedAdEventArgs>& event) {    // surface, impression id
        if (fields.size() > 2) event.Raise(*this, {fields[1], /*didReceiveCredit=*/false, fields[2]});
    };
    switch (type) {
        case Type::AdLoaded:    // impression id
            // The message has no surface, so that argument is empty.
            if (fields.size() > 1) AdLoaded.Raise(*this, {"", /*didReceiveCredit=*/false, fields[1]});
            return;
        case Type::AdDisplayed: return raiseAtSurface(AdDisplayed);
        case Type::AdClicked: return raiseAtSurface(AdClicked);
        case Type::AdFailedToDisplay: return raiseAtSurface(AdFailedToDisplay);
        case Type::AdDismissed:    // credit, surface, impression id
            // "h:1:menu:42" gives surface "menu", a credit and impression id "42"; any text other
            // than "1" means no credit.
            if (fields.size() > 3) AdDismissedWithResult.Raise(*this, {fields[2], fields[1] == "1", fields[3]});
            return;
        case Type::AdFailedToLoad: return AdFailedToLoad.Raise(*this);
        case Type::AdFailedMemoryThreshold:    // stage, surface
            // Surface first, then stage, the reverse of the message.
            if (fields.size() > 2) AdFailedMemoryThreshold.Raise(*this, RewardedAdEventArgs(fields[2], fields[1]));
            return;
    }
}

}    // namespace Vantor::Ads::Engine
