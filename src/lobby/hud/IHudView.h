#pragma once
#include <cstdint>
#include <string>

#include "lobby/hud/IChipAnimationCauser.h"
#include "shell/screens/IListenedView.h"
#include "shell/utils/EStoreSection.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

enum class StoreButtonType { StoreButton = 0, ChipsPlusButton = 1, DiamondsPlusButton = 2 };
enum class LogoType { KovelaLogo = 0, DoderedIdavezuz = 1, None = 2 };

struct HudStats {
    std::string DisplayName;
    int Level = 0;
    std::int64_t Chips = 0, Diamonds = 0;
    int Exp = 0;                // percent of the way to the next level
    std::string AvatarUrl;      // empty without one
    std::int64_t UserId = 0;    // chooses the face that shows without a picture
};

struct IHudListener {
    virtual ~IHudListener() = default;
    virtual void OnProfileButtonPressed() = 0;
    virtual void OnStoreButtonPressed(EStoreSection section, StoreButtonType buttonType) = 0;
    virtual void OnCoinPurchaseAnimationCompleted(std::int64_t amount) = 0;
};

struct IHudView : IListenedView<IHudListener>, IChipAnimationCauser {
    virtual void SetUserChips(std::int64_t chips) = 0;
    virtual void AnimateShopButton() = 0;
    virtual void HideStore() = 0;    // and all ways there: the balances can't be pressed any more
    virtual void SetLoyaltyType(LoyaltyType type) = 0;
    virtual void SetStats(const HudStats& stats) = 0;
    virtual void StartCoinPurchaseAnimation(std::int64_t amount) = 0;    // lifts the chips' text above all popups
    virtual void CompletePurchaseAnimation() = 0;                        // a second later the text is back in its place
    virtual void SetDefaultChipTextStatus() = 0;
    virtual void SetEventLogo(LogoType logoType) = 0;
};

}    // namespace Tessaro
