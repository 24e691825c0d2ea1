#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/render/sprite.h"
#include "shell/screens/IListenedView.h"
#include "social/models/LoyaltyType.h"
#include "table/model/TablePlayer.h"

namespace Tessaro {

class GiftPlacement;

struct IBasicGameProfileListener {
    virtual ~IBasicGameProfileListener() = default;
    virtual void OnInviteButtonPressed() = 0;
    virtual void OnSitButtonPressed() = 0;
    virtual void OnPlayerDetailButtonPressed() = 0;
    virtual void OnGiftButtonPressed() = 0;
    virtual void OnLastFiveSeconds() = 0;
    virtual void OnRepositioned() = 0;                         // the screen has another shape, or the player sat down
    virtual void SetTableBackendPosition(int position) = 0;    // the server's seat that is shown from now on
    virtual void OnCoinPurchaseAnimationCompleted(std::int64_t amount) = 0;
};

struct IBasicGameProfileView : IListenedView<IBasicGameProfileListener> {
    virtual void StartTimer() = 0;
    virtual void StopTimer() = 0;
    virtual void SetTimerDuration(float seconds) = 0;    // 10 when it is less than one
    virtual void SetElapsedTime(float seconds) = 0;      // of the count that runs
    virtual void FillUserData(const TablePlayer& player) = 0;
    virtual void SetGift(const engine::SpritePtr& sprite) = 0;    // null: no gift
    virtual void OnPlayerLeft() = 0;
    virtual void ShowChatBubble(const std::string& text, std::function<void()> callback) = 0;
    virtual void SwitchToInviteView() = 0;
    virtual void SwitchToSitView() = 0;
    virtual void Reset() = 0;
    virtual void OnUserChipUpdated(std::int64_t chips) = 0;
    virtual void GoToDouble(bool isGoing) = 0;
    virtual void SetUserTypeForPosition(bool isSpectator) = 0;
    virtual engine::Ref<Tessaro::GiftPlacement> GiftPlacement() const = 0;
    virtual void OnLevelUp(int level) = 0;
    virtual engine::Vec3 GetPosition() const = 0;    // in the world
    virtual void SetChips(std::int64_t chips) = 0;
    virtual void SetDealerActive(bool isDealer) = 0;
    virtual void SetLoyalty(bool isActive, LoyaltyType type) = 0;
};

// The four seats of a context, by their places on the screen.
struct IBasicGameBottomProfileController {
    virtual ~IBasicGameBottomProfileController() = default;
    virtual void SetUserType(bool isSpectator) = 0;
    virtual void GetOnTimeBonusAnimationEnded() = 0;    // called when the chips of the time bonus have arrived
    virtual engine::Vec3 GetPosition() const = 0;
};
struct IBasicGameRightProfileController {
    virtual ~IBasicGameRightProfileController() = default;
};
struct IBasicGameTopProfileController {
    virtual ~IBasicGameTopProfileController() = default;
};
struct IBasicGameLeftProfileController {
    virtual ~IBasicGameLeftProfileController() = default;
};

}    // namespace Tessaro
