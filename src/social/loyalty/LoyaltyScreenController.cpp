#include "social/loyalty/LoyaltyScreenController.h"

#include "engine/base/number_text.h"
#include "server_link/models/UserModel.h"
#include "shell/utils/Constants.h"
#include "social/loyalty/LoyaltyInfoController.h"

namespace Tessaro {

LoyaltyScreenController::LoyaltyScreenController(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context)
    , _userModel(locator.Require<UserModel>())
    , _loyaltyInfoModel(locator.Require<LoyaltyInfoModel>())
    , _loyaltyUserModel(locator.Require<LoyaltyUserModel>()) {}

// Chips can arrive while a screen is open: from a popup above it, or because their coins still fly.
void LoyaltyScreenController::OnViewLoaded() {
    WhileLoaded(_userModel->OnChipChanged, [this](std::int64_t, EventType) { ShowMember(); });
    WhileLoaded(_loyaltyUserModel->OnUpdated, [this] { ShowAll(); });
}

void LoyaltyScreenController::OnViewShown() {
    DisposableBaseController::OnViewShown();
    ShowAll();
}

void LoyaltyScreenController::ShowAll() {
    ShowMember();
    ShowClub();
}

LoyaltyMember LoyaltyScreenController::Member() const { return Member(_loyaltyUserModel->LoyaltyType); }

LoyaltyMember LoyaltyScreenController::Member(LoyaltyType tier) const {
    LoyaltyMember member{.PictureUrl = _userModel->AvatarUrl128Px,
                         .Name = _userModel->Username,
                         .Level = _userModel->Level,
                         .Chips = _userModel->Chips,
                         .Type = tier};
    engine::TryParseNumber(_userModel->UserId, engine::NumberStyle::Whole, member.UserId);
    return member;
}

LoyaltyProgress LoyaltyScreenController::Progress() const {
    const auto threshold = [&tiers = _loyaltyInfoModel->UserTypes](LoyaltyType type) {
        return tiers.contains(type) ? tiers.at(type).Threshold : 0;
    };
    return {threshold(LoyaltyType::Elite), threshold(LoyaltyType::Vip), _loyaltyUserModel->TotalAmount};
}

// The rules may lie open below a card. Opened a second time, they would have to be closed twice.
void LoyaltyScreenController::OpenInfo() {
    if (!Context->IsOpen<LoyaltyInfoController>()) Context->Open<LoyaltyInfoController>();
}

int LoyaltyPopupController::GetPriority() const { return Constants::AutoViewPriority::LoyaltyWelcome; }

}    // namespace Tessaro
