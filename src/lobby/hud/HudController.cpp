#include "lobby/hud/HudController.h"

#include "engine/base/number_text.h"
#include "engine/texts/texts.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/utils/Constants.h"
#include "social/SocialScreens.h"
#include "social/facebook/IFacebookService.h"
#include "social/models/LoyaltyModels.h"
#include "social/profile/IProfileService.h"
#include "store/StoreScreens.h"
#include "store/billing/IBillingService.h"
#include "store/models/DailyBonusData.h"
#include "store/models/StoreData.h"

namespace Tessaro {

HudController::HudController(IServiceLocator& locator, IContext* context, std::shared_ptr<ILoyaltyMainController> club)
    : BaseController(locator, context)
    , _user(locator.Require<UserModel>())
    , _facebookService(locator.Require<IFacebookService>())
    , _dailyBonusData(locator.Require<DailyBonusData>())
    , _profileService(locator.Require<IProfileService>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _loyaltyUserModel(locator.Require<LoyaltyUserModel>())
    , _club(std::move(club))
    , _storeData(locator.Require<StoreData>())
    , _hasStore(locator.Require<IBillingService>()->IsSupported())
    , _requestService(locator.Require<IRequestService>())
    , _optimizationService(locator.Require<IOptimizationService>()) {}

engine::Task<> HudController::LoadView() { return LoadInto(_hudView, ViewName::HudView, ViewLayer::Middle, this); }

void HudController::OnViewLoaded() {
    if (_hasStore) LetShopButtonPulse();
    else _hudView->HideStore();
    ListenToModels();
    ShowLoyalty();
    CheckLogo();
    _hudView->SetDefaultChipTextStatus();
    RefreshStats();
}

void HudController::LetShopButtonPulse() {
    constexpr float beforePulse = 1.5f, afterPulse = 12;
    _animationSequence = engine::Sequence()
                             .Pause(beforePulse)
                             .Call([this] { _hudView->AnimateShopButton(); })
                             .Pause(afterPulse)
                             .Loops(engine::Motion::Endless)
                             .Start();
}

void HudController::ListenToModels() {
    WhileLoaded(_dailyBonusData->OnClaimed, [this](std::int64_t amount) { OnDailyBonusClaimed(amount); });
    WhileLoaded(_postPurchaseData->OnPostPurchase,
                [this](PostPurchaseData::PurchaseCurrency currency, std::int64_t amount) {
                    if (currency == PostPurchaseData::PurchaseCurrency::Chip) LetCoinsFly(amount);
                });
    WhileLoaded(_user->OnDiamondChanged, [this](std::int64_t, EventType) { RefreshStats(); });
    WhileLoaded(_user->OnChipChanged, [this](std::int64_t, EventType reason) {
        if (reason != EventType::DailyBonus) RefreshStats();    // OnDailyBonusClaimed shows that one
    });
    WhileLoaded(_loyaltyUserModel->OnUpdated, [this] { ShowLoyalty(); });
    WhileLoaded(_user->OnUserInfoChanged, [this] { RefreshStats(); });
    WhileLoaded(_optimizationService->OnAssignmentsReady, [this] { CheckLogo(); });
    WhileLoaded(engine::texts.LanguageChanged, [this] { RefreshStats(); });
}

// The backend's answer to the claim and the game server's new balance come in either order. The first of the two lets
// the coins fly.
void HudController::OnDailyBonusClaimed(std::int64_t amount) {
    if (_postPurchaseData->IsAwaited(_dailyBonusData->Credit)) {
        _postPurchaseData->TakeBack(_dailyBonusData->Credit);
        LetCoinsFly(amount);
    }
    RefreshStats();
}

void HudController::LetCoinsFly(std::int64_t amount) {
    ++_creditsInFlight;
    _hudView->StartCoinPurchaseAnimation(amount);    // lands an earlier one at once
}

std::int64_t HudController::UserId() const {
    std::int64_t userId = 0;
    engine::TryParseNumber(_user->UserId, engine::NumberStyle::Whole, userId);
    return userId;
}

std::string HudController::AvatarUrl() const {
    const std::string facebookId = _facebookService->GetFbUserId().value_or("");
    if (facebookId.empty()) return {};
    return _facebookService->GetProfilePictureUrl(facebookId, ProfilePictureSize, ProfilePictureSize);
}

void HudController::RefreshStats() {
    const UserModel& user = *_user;
    _hudView->SetStats({.DisplayName = user.FirstName.empty() ? user.Username : user.FirstName + " " + user.LastName,
                        .Level = user.Level,
                        .Chips = user.Chips,
                        .Diamonds = user.Diamonds,
                        .Exp = user.Exp,
                        .AvatarUrl = AvatarUrl(),
                        .UserId = UserId()});
}

// The club tells of a purchase's points once its chips have landed.
void HudController::ShowLoyalty() {
    _hudView->SetLoyaltyType(_loyaltyUserModel->LoyaltyType);
    const bool areChipsDue = _postPurchaseData->PurchaseType() == PostPurchaseData::PurchaseCurrency::Chip;
    if (!areChipsDue && _creditsInFlight == 0) _club->AnnouncePoints();
}

void HudController::CheckLogo() {
    const auto logo = _optimizationService->GetVariableValueForExperiment(
        Constants::Optimization::MainMenuLogoReplacementExperiment, "LogoType");
    if (logo == "DoderedIdavezuz") _hudView->SetEventLogo(LogoType::DoderedIdavezuz);
}

void HudController::ScheduleChipGainAnimation(engine::Ref<engine::Text> text) {
    if (_hudView) _hudView->ScheduleChipGainAnimation(std::move(text));
}

void HudController::OnCoinPurchaseAnimationCompleted(std::int64_t) {
    _requestService->SendUserRefreshChips();
    _hudView->CompletePurchaseAnimation();
    _postPurchaseData->InvokePostPurchaseEnd();
    if (--_creditsInFlight == 0) _club->AnnouncePoints();
}

void HudController::OnProfileButtonPressed() { engine::ReportIfFails(_profileService->OpenProfile(UserId(), Context)); }

void HudController::OnStoreButtonPressed(EStoreSection section, StoreButtonType buttonType) {
    switch (buttonType) {
        case StoreButtonType::StoreButton: _storeData->Source = "shop"; break;
        case StoreButtonType::ChipsPlusButton: _storeData->Source = "chip_button"; break;
        case StoreButtonType::DiamondsPlusButton: _storeData->Source = "diamond_button"; break;
    }
    _storeData->SetStoreSection(section);
    _hudView->SetDefaultChipTextStatus();    // lifted above flying coins, the text would cover the store's tabs
    Context->Open<IStoreController>();
}

}    // namespace Tessaro
