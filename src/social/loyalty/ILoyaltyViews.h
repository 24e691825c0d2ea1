#pragma once
#include <array>
#include <string>
#include <vector>

#include "shell/screens/IListenedView.h"
#include "social/models/LoyaltyModels.h"

// The five screens of the club, as their controllers see them.
namespace Tessaro {

inline constexpr std::array LoyaltyTiers{LoyaltyType::Plus, LoyaltyType::Elite, LoyaltyType::Vip};

struct LoyaltyMember {    // what stands on the player's card
    std::int64_t UserId = 0;
    std::string PictureUrl, Name;
    int Level = 0;
    std::int64_t Chips = 0;
    LoyaltyType Type = LoyaltyType::Plus;
};

struct LoyaltyProgress {    // the points that decide the tier
    int EliteThreshold = 0, VipThreshold = 0, UserPoints = 0;
};

struct LoyaltyPackage {
    std::int64_t Chips = 0;
    std::array<std::int64_t, LoyaltyTiers.size()> Points{};    // that buying it earns in each tier
};

using LoyaltyPrizes = std::vector<LoyaltyPrize>;

struct ILoyaltyWelcomeListener {
    virtual ~ILoyaltyWelcomeListener() = default;
    virtual void OnMoreInfoButtonPressed() = 0;
    virtual void OnBackButtonPressed() = 0;
};
struct ILoyaltyWelcomeView : IListenedView<ILoyaltyWelcomeListener> {
    virtual void SetUserData(const LoyaltyMember& member) = 0;
    virtual void SetLoyaltyData(LoyaltyProgress progress) = 0;
};

struct ILoyaltyMainListener {
    virtual ~ILoyaltyMainListener() = default;
    virtual void OnBuyChipsButtonPressed() = 0;
    virtual void OnInfoButtonPressed() = 0;
    virtual void OnCloseButtonPressed() = 0;
};
// Without prizes it says that the club can't be reached.
struct ILoyaltyMainView : IListenedView<ILoyaltyMainListener> {
    virtual void HideBuyButton() = 0;
    virtual void FillEarnUserPoints(std::int64_t boughtChips, int bonus) = 0;
    virtual void FillUserPointsSection(const LoyaltyPrizes& prizes, std::int64_t startBonusPoints,
                                       std::int64_t userBonusPoints) = 0;
    virtual void FillBuyChipsSection(std::int64_t lastPrizeChips) = 0;
    virtual void FillBuyChipsSection(std::int64_t remainingBonus, std::int64_t nextPrizeChips) = 0;
    virtual void FillPrizeSectionItems(const LoyaltyPrizes& prizes, std::int64_t currentChips) = 0;
    virtual void FillCardSection(const LoyaltyMember& member, std::int64_t sliderThreshold,
                                 std::int64_t sliderCurrent) = 0;
};

struct ILoyaltyInfoListener {
    virtual ~ILoyaltyInfoListener() = default;
    virtual void OnBackButtonPressed() = 0;
};
struct ILoyaltyInfoView : IListenedView<ILoyaltyInfoListener> {
    virtual void SetUserData(const LoyaltyMember& member) = 0;
    virtual void SetCardsData(LoyaltyProgress progress) = 0;
    virtual void SetChipBonusesData(const std::vector<LoyaltyPackage>& packages, LoyaltyType loyaltyType) = 0;
    virtual void SetlPrizeSectionItems(const LoyaltyPrizes& prizes) = 0;
};

struct ILoyaltyEndMonthListener {
    virtual ~ILoyaltyEndMonthListener() = default;
    virtual void OnCloseButtonPressed() = 0;
};
struct ILoyaltyEndMonthView : IListenedView<ILoyaltyEndMonthListener> {
    virtual void FillUserData(const LoyaltyMember& member) = 0;
    virtual void FillWinSection(LoyaltyType loyaltyType, const LoyaltyPrizeInfo& month) = 0;
    virtual void FillLostSection(LoyaltyType loyaltyType, const LoyaltyPrizeInfo& month, LoyaltyPrize nextPrize) = 0;
};

struct ILoyaltyLevelUpListener {
    virtual ~ILoyaltyLevelUpListener() = default;
    virtual void OnCloseButtonPressed() = 0;
    virtual void OnDetailButtonPressed() = 0;
};
struct ILoyaltyLevelUpView : IListenedView<ILoyaltyLevelUpListener> {
    virtual void FillView(const LoyaltyMember& member) = 0;    // with the new tier
};

}    // namespace Tessaro
