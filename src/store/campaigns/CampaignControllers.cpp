#include "store/campaigns/CampaignControllers.h"

#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/texts/texts.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "shell/events/ITimerManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

namespace PopupPriority = Constants::AutoViewPriority;

static constexpr std::size_t CardsInARow = 3;

// --- the chip offer

ChipOfferCampaignController::ChipOfferCampaignController(IServiceLocator& locator, IContext* context)
    : CampaignController(locator, context, locator.Require<ChipOfferCampaignModel>(),
                         {.Name = "chip_offer",
                          .Priority = PopupPriority::ChipOffer,
                          .FewestProducts = CardsInARow,
                          .ClosesOnFailedPurchase = true})
    , _offer(locator.Require<ChipOfferCampaignModel>()) {}

bool ChipOfferCampaignController::CanShow() const {
    return HasOffer() && _userModel->Chips < _offer->Threshold && !_offer->PopupShown;
}

void ChipOfferCampaignController::ReadExperiment() { _offer->IsAbTest = IsInPopupExperiment(); }

ViewName ChipOfferCampaignController::ChooseView() const {
    return _offer->IsAbTest ? ViewName::NewChipOfferCampaign : ViewName::ChipOffer;
}

// `Time` keeps the remaining seconds, so opening the popup again doesn't extend the offer.
void ChipOfferCampaignController::FillView(ICampaignView& view) {
    if (!_offer->Time) return;
    _timerManager->StartTimer(_offer->Time);
    view.SetRemainingTime(_offer->Time->Remaining);
}

// --- the automatic campaign

AutoCampaignController::AutoCampaignController(IServiceLocator& locator, IContext* context)
    : CampaignController(locator, context, locator.Require<AutoCampaignModel>(),
                         {.Name = "auto_campaign", .Priority = PopupPriority::AutoCampaign})
    , _offer(locator.Require<AutoCampaignModel>()) {}

void AutoCampaignController::ReadExperiment() {
    const auto design = _optimizationService->GetVariableValueForExperiment(
        Constants::Optimization::CampaignPopupExperiment, "autocampaign_design");
    _offer->AbType = 0;
    if (design) engine::TryParseNumber(*design, engine::NumberStyle::Whole, _offer->AbType);
}

ViewName AutoCampaignController::ChooseView() const {
    using enum ViewName;
    constexpr ViewName designs[] = {AutoCampaign, NewAutoCampaignVariant1, NewAutoCampaignVariant2,
                                    NewAutoCampaignVariant3};
    const int type = _offer->AbType;
    const ViewName name = type >= 0 && type < std::ssize(designs) ? designs[type] : AutoCampaign;
    Logger::Info("AutoCampaign opening with type: {0}", engine::EnumName(name));
    return name;
}

void AutoCampaignController::FillView(ICampaignView& view) {
    dynamic_cast<IAutoCampaignView&>(view).SetGroup(_offer->Group);
    view.SetRemainingTime(_offer->Tick);
}

// --- the sub-package campaign

SubPackageCampaignController::SubPackageCampaignController(IServiceLocator& locator, IContext* context)
    : CampaignController(locator, context, locator.Require<SubPackageCampaignModel>(),
                         {.Name = "alt_paket",
                          .Priority = PopupPriority::SubPackage,
                          .FewestProducts = CardsInARow,
                          .ClosesOnFailedPurchase = true})
    , _offer(locator.Require<SubPackageCampaignModel>()) {}

void SubPackageCampaignController::ReadExperiment() { _offer->IsAbTest = IsInPopupExperiment(); }

ViewName SubPackageCampaignController::ChooseView() const {
    return _offer->IsAbTest ? ViewName::NewSubPackageCampaign : ViewName::SubPackageCampaign;
}

void SubPackageCampaignController::FillView(ICampaignView& view) {
    const std::string* campaign = Products().empty() ? nullptr : Products().front()->Campaign.Text();
    const std::string term = "specialOfferText_" + engine::ToUpper(campaign ? *campaign : "");
    dynamic_cast<ISubPackageCampaignView&>(view).SetDescription(
        Util::Localized(engine::texts.Has(term) ? term : "specialOfferText_DEFAULT", _userModel->Username));
}

// --- the cheapest campaign

CheapestCampaignController::CheapestCampaignController(IServiceLocator& locator, IContext* context)
    : CampaignController(locator, context, locator.Require<CheapestCampaignModel>(),
                         {.Name = "almost_free", .Priority = PopupPriority::CheapestCampaign})
    , _offer(locator.Require<CheapestCampaignModel>()) {}

}    // namespace Tessaro
