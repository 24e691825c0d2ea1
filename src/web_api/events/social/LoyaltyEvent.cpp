#include "web_api/events/social/LoyaltyEvent.h"

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "social/models/LoyaltyModels.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

// A package whose points can't be read for one tier is left out for all: it would seem to earn nothing.
static void FillBonuses(LoyaltyInfoModel& model, const std::vector<std::optional<LoyaltyPurchaseResponse>>& tiers) {
    std::vector<std::string> unreadable;
    for (const auto& tier : tiers) {
        if (!tier) continue;
        auto& points = model.LoyaltyBonuses[tier->Type].BonusPairs;
        points.clear();
        for (const auto& [chips, bonus] : tier->Data)
            if (bonus) points.emplace(chips, *bonus);
            else unreadable.push_back(chips);
    }
    for (auto& [type, bonus] : model.LoyaltyBonuses)
        for (const std::string& chips : unreadable) bonus.BonusPairs.erase(chips);
}

// When a tier has two entries, the last one counts.
static LoyaltyInfoModel ReadLoyaltyInfo(const LoyaltyInfoResponse& info) {
    LoyaltyInfoModel model;
    if (!info.UserTypes) Logger::Info("Loyalty Info - User Types is null !");
    else
        for (const auto& tier : *info.UserTypes)
            if (tier) model.UserTypes[tier->Type] = {tier->Name, tier->Min};

    if (!info.PrizeChipPackages) Logger::Info("Loyalty Info - Prize Chip Packages is null !");
    else
        for (const auto& prize : *info.PrizeChipPackages)
            if (prize) model.LoyaltyPrizes.push_back({prize->Bonus, prize->Chips});
    std::ranges::stable_sort(model.LoyaltyPrizes, {}, &LoyaltyPrize::Bonus);

    if (!info.BonusValues.Purchase) Logger::Info("Loyalty Info - Bonus Values is null !");
    else FillBonuses(model, *info.BonusValues.Purchase);
    return model;
}

static void FillLoyaltyUser(LoyaltyUserModel& model, const LoyaltyUserInfoResponse& user) {
    std::optional<LoyaltyEarnedBonusInfo> earned;
    if (const auto& info = user.EarnBonusInfo) {
        earned = {.Chips = info->Chips, .Bonus = info->Bonus};
        Logger::Info("Loyalty User - Earned Bonus Info Added!");
    }
    std::optional<LoyaltyTypeChangeInfo> typeChange;
    if (const auto& info = user.TypeChangeInfo; info && user.TypeChange) {
        typeChange = {.OldType = info->OldType, .NewType = info->NewType};
        Logger::Info("Loyalty User - Type Change Info Added!");
    }
    std::optional<LoyaltyPrizeInfo> lastMonth;
    if (const auto& info = user.LastMonthPrizeInfo) {
        lastMonth = {.Prize = {info->Bonus, info->Chips}, .DateStart = info->Date.Start, .DateEnd = info->Date.Finish};
        Logger::Info("Loyalty User - Last Month Prize Info Added!");
    }
    model.Update(user.Type, user.Bonus, user.TotalAmount, earned, typeChange, lastMonth);
}

LoyaltyEvent::LoyaltyEvent(IServiceLocator& locator)
    : BackendEvent(locator)
    , _userModel(locator.Require<UserModel>())
    , _loyaltyInfo(locator.Require<LoyaltyInfoModel>())
    , _loyaltyUser(locator.Require<LoyaltyUserModel>())
    , _userId(_userModel->UserId) {}

std::shared_ptr<WebRequest> LoyaltyEvent::GenerateRequest() {
    _userId = _userModel->UserId;
    return std::make_shared<LoyaltyRequest>(_userId);
}

void LoyaltyEvent::OnAnswer(const LoyaltyResponse& answer) {
    if (_userModel->UserId != _userId) return FailWith("The player has signed out");
    if (!answer.LoyaltyInfo || !answer.UserInfo) {
        Logger::Info("Loyalty Service Error : {0} Info Data Cant be Fetched!", answer.LoyaltyInfo ? "User" : "Loyalty");
        return FailWith("An error has occured");    // no RestError, so StoreStock doesn't ask again
    }
    *_loyaltyInfo = ReadLoyaltyInfo(*answer.LoyaltyInfo);
    Logger::Info("Loyalty Service Success : Loyalty Info Data Fetched!");
    FillLoyaltyUser(*_loyaltyUser, *answer.UserInfo);
    Logger::Info("Loyalty Service Success : User Info Data Fetched!");
    OnEventSucceeded();
}

void LoyaltyEvent::OnWebRequestFailure(const WebError& error) {
    OnEventFailed(error);
    Logger::Info("Loyalty Service - Response Failed! - {0}", error.Reason());
}

}    // namespace Tessaro
