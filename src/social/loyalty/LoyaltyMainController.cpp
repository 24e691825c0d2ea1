#include "social/loyalty/LoyaltyMainController.h"

#include "analytics/game/ITrackService.h"
#include "engine/base/saturating.h"
#include "server_link/models/UserModel.h"
#include "shell/events/ITimingManager.h"
#include "shell/utils/Constants.h"
#include "store/IStoreStock.h"
#include "store/StoreScreens.h"
#include "store/billing/IBillingService.h"
#include "store/models/StoreData.h"

namespace Tessaro {

LoyaltyMainController::LoyaltyMainController(IServiceLocator& locator, IContext* context)
    : LoyaltyScreenController(locator, context)
    , _storeData(locator.Require<StoreData>())
    , _stock(locator.Require<IStoreStock>())
    , _hasStore(locator.Require<IBillingService>()->IsSupported())
    , _timingManager(locator.Require<ITimingManager>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>()) {}

engine::Task<> LoyaltyMainController::LoadView() {
    _stock->FetchPoints();
    return LoadInto(_mainView, ViewName::LoyaltyMainView, ViewLayer::Middle, this);
}

int LoyaltyMainController::GetPriority() const { return Constants::AutoViewPriority::LoyaltyMain; }

void LoyaltyMainController::AnnouncePoints() {
    if (_loyaltyUserModel->EarnBonusInfo && !ViewLoaded()) engine::ReportIfFails(RequestAutoDisplay());
}

void LoyaltyMainController::OnRequestDisplaySucceed() {
    if (ViewLoaded()) return;    // the player has come first, and reads of the points there
    _opensItself = true;
    Context->Open<ILoyaltyMainController>();
}

void LoyaltyMainController::OnViewLoaded() {
    LoyaltyScreenController::OnViewLoaded();
    if (!_hasStore) _mainView->HideBuyButton();
}

void LoyaltyMainController::OnViewUnloadStarted() {
    _delayedFill.Cancel();
    _opensItself = false;
}

void LoyaltyMainController::ShowClub() {
    FillPoints();
    FillPrizes();
}

// Points just earned are announced first, and counted in afterwards, where the player can see it.
void LoyaltyMainController::FillPoints() {
    const auto fill = [this](std::int64_t from, std::int64_t to) {
        _mainView->FillUserPointsSection(_loyaltyInfoModel->LoyaltyPrizes, from, to);
    };
    const std::int64_t points = _loyaltyUserModel->Bonus;
    const auto earned = _loyaltyUserModel->EarnBonusInfo;
    if (!earned && _delayedFill.IsActive()) return;
    if (!earned) return fill(points, points);

    const std::int64_t before = engine::SaturatingSubtract(points, earned->Bonus);
    fill(before, before);
    if (const IContext* context = Context; context && !context->IsInFront(*this)) {
        constexpr double untilNextLook = 0.1;
        _delayedFill =
            _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(untilNextLook), [this] { FillPoints(); });
        return;
    }
    _loyaltyUserModel->ResetEarnedBonus();
    _mainView->FillEarnUserPoints(earned->Chips, earned->Bonus);
    _delayedFill =
        _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(Constants::Loyalty::LoyaltyEarnBonusDuration),
                                   [=, this] { fill(before, _loyaltyUserModel->Bonus); });
}

void LoyaltyMainController::FillPrizes() {
    const LoyaltyPrizes& prizes = _loyaltyInfoModel->LoyaltyPrizes;
    LoyaltyPrize current, next;
    _loyaltyUserModel->GetCurrentAndNextPrize(prizes, current, next);
    _mainView->FillPrizeSectionItems(prizes, current.Chips);
    if (prizes.empty()) return;
    const std::int64_t points = _loyaltyUserModel->Bonus;
    if (points < prizes.back().Bonus)
        _mainView->FillBuyChipsSection(engine::SaturatingSubtract(next.Bonus, points), next.Chips);
    else _mainView->FillBuyChipsSection(prizes.back().Chips);
}

void LoyaltyMainController::ShowMember() {
    const LoyaltyMember member = Member();
    const auto [elite, vip, points] = Progress();
    switch (member.Type) {
        case LoyaltyType::Plus: return _mainView->FillCardSection(member, elite, points);
        case LoyaltyType::Elite: return _mainView->FillCardSection(member, vip, std::int64_t{points} - elite);
        case LoyaltyType::Vip: return _mainView->FillCardSection(member, vip, vip);
    }
    _mainView->FillCardSection(member, 0, points);
}

void LoyaltyMainController::OnBuyChipsButtonPressed() {
    _storeData->Source = "shop";
    Context->Open<IStoreController>();
}

void LoyaltyMainController::OnInfoButtonPressed() {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = "plus_club",
                          .Class = "info",
                          .Genus = _userModel->Genus()});
    OpenInfo();
}

}    // namespace Tessaro
