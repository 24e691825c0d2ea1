#include "store/campaigns/CampaignManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/type_name.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/ITimerManager.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "store/billing/IBillingService.h"
#include "store/campaigns/CampaignControllers.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/events/store/CampaignStatusEvent.h"

namespace Tessaro {

CampaignManager::CampaignManager(IServiceLocator& locator)
    : _locator(locator)
    , _onContextChanged(locator.Require<ITransitionManager>()->OnContextChanged.Subscribe([this](IContext& context) {
        // A home screen that never got its view has not disposed its campaigns.
        std::erase_if(_controllers, [&](const auto& controller) { return !controller->BelongsTo(context); });
    }))
    , _onItemPurchased(locator.Require<IBillingService>()->OnItemPurchased.Subscribe(
          [this](const std::string& productId) { OnItemPurchased(productId); }))
    , _onCatalogue(locator.Require<ProductsData>()->OnMobileProductsReady.Subscribe([this] { OnCatalogue(); })) {}

void CampaignManager::AddCampaign(std::shared_ptr<ICampaignController> controller) {
    _controllers.push_back(std::move(controller));
}

template <class Kind> void CampaignManager::ShowCampaign() {
    if (_locator.Require<ActiveGameModel>()->IsReconnect) return;
    const std::string name = engine::ShortTypeName(typeid(Kind));
    for (const auto& controller : _controllers) {
        if (!dynamic_cast<Kind*>(controller.get()) || !controller->CanShow()) continue;
        _currentCampaign = controller;
        controller->GetCampaignModel().PopupShown = true;
        controller->Show();
        return Logger::Info("CampaignManager: Active campaign: {0}", name);
    }
    Logger::Info("CampaignManager: {0} CanShow false", name);
}

// A campaign that opened on an earlier home screen can be opened again from this one's button.
template <class Kind> void CampaignManager::KeepOnButton() {
    for (const auto& controller : _controllers)
        if (!_currentCampaign && dynamic_cast<Kind*>(controller.get()) && controller->HasOffer())
            _currentCampaign = controller;
}

void CampaignManager::RegisterTimerAndPrepareCampaigns(std::function<void(std::int64_t)> onTick,
                                                       std::function<void()> onFinish) {
    _onTick = std::move(onTick);
    _onFinish = std::move(onFinish);
    if (_locator.Require<CheapestCampaignModel>()->IsCampaignActive() && ShowCheapestOnce()) return;
    const auto status = std::make_shared<CampaignStatusEvent>(_locator, "CHIP_OFFER");
    _onChipOfferAvailable = status->OnSucceeded.Subscribe([this] { OnChipOfferAvailable(); });
    _onChipOfferUnavailable = status->OnFailed.Subscribe([this](const Error&) { OnChipOfferUnavailable(); });
    status->Execute();
}

void CampaignManager::OnChipOfferAvailable() {
    ShowCampaign<ChipOfferCampaignController>();
    if (_locator.Require<ChipOfferCampaignModel>()->PopupShown) KeepOnButton<ChipOfferCampaignController>();
    ConnectCountdown();
}

void CampaignManager::OnChipOfferUnavailable() {
    if (_locator.Require<CheapestCampaignModel>()->IsCampaignActive()) {
        if (ShowCheapestOnce()) ConnectCountdown();
    } else if (_locator.Require<AutoCampaignModel>()->IsCampaignActive() && std::exchange(_isFirstRunForAuto, false)) {
        ShowCampaign<AutoCampaignController>();
        ConnectCountdown();
    } else if (_locator.Require<SubPackageCampaignModel>()->IsCampaignActive()) {
        if (!std::exchange(_isSubPackageShown, true)) ShowCampaign<SubPackageCampaignController>();
        KeepOnButton<SubPackageCampaignController>();
        if (_currentCampaign) OnCampaignButtonStatusChanging.Raise(true);
    }
}

bool CampaignManager::ShowCheapestOnce() {
    if (std::exchange(_isCheapestShown, true)) return false;
    ShowCampaign<CheapestCampaignController>();
    return true;
}

void CampaignManager::ConnectCountdown() {
    if (_currentCampaign) _countdown = _currentCampaign->RegisterTickRemainingTime(_onTick, _onFinish);
}

// A campaign with a countdown sells once. Its purchase may count long after its popup has gone, and at a table too.
void CampaignManager::OnItemPurchased(const std::string& productId) {
    const auto chipOffer = _locator.Require<ChipOfferCampaignModel>();
    const auto autoCampaign = _locator.Require<AutoCampaignModel>();
    const auto cheapest = _locator.Require<CheapestCampaignModel>();
    const std::pair<TimedCampaignModel&, const ProductsData::Products&> campaigns[] = {
        {*chipOffer, chipOffer->Products}, {*autoCampaign, autoCampaign->Product}, {*cheapest, cheapest->Product}};
    for (const auto& [campaign, products] : campaigns) {
        if (std::ranges::find(products, productId, &ProductItem::ProductId) == products.end()) continue;
        campaign.SetIsCampaignActive(false);    // the chip offer's countdown may not have begun
        _locator.Require<ITimerManager>()->Stop(campaign.Key());
    }
}

// The store may have ended the offer to which the home screen's button leads.
void CampaignManager::OnCatalogue() {
    if (!_currentCampaign || _currentCampaign->HasOffer()) return;
    ClearCurrentCampaign();
    OnCampaignButtonStatusChanging.Raise(false);
}

void CampaignManager::UnregisterTimerAndDisposeCampaigns() {
    _onChipOfferAvailable.Cancel();
    _onChipOfferUnavailable.Cancel();
    ClearCurrentCampaign();
    for (const auto& controller : std::exchange(_controllers, {})) controller->Dispose();
}

void CampaignManager::ShowCampaignFromButton() {
    if (!_currentCampaign) {
        OnCampaignButtonStatusChanging.Raise(false);
        return Logger::Info("CampaignManager::ShowCampaignFromButton: Current campaign null.");
    }
    CampaignModel& model = _currentCampaign->GetCampaignModel();
    if (!model.IsCampaignActive()) return;
    if (_locator.Require<ProductsData>()->IsMobileProductsReady) {
        model.Source = "lobby_widget";
        model.PopupShown = true;
        return _currentCampaign->Show();
    }
    Logger::Info("CampaignManager::ShowCampaignFromButton: Mobile products are not ready.");
    const auto popup = Messages::Notice(Util::Localized("buy_chips_failure_no_backend_access"))
                           .WithUniqueId("campaign_not_ready")
                           .Build();
    _locator.Require<IBasicPopupManager>()->CreateBasicPopup(popup);
}

void CampaignManager::CloseCurrentCampaignController() {
    if (_currentCampaign) return _currentCampaign->Hide();
    Logger::Info("[CampaignManager]::[CloseCurrentCampaignController]: there is no current campaign.");
}

void CampaignManager::ClearCurrentCampaign() {
    _countdown.Clear();
    _currentCampaign = nullptr;
}

void CampaignManager::Clear() {
    _isFirstRunForAuto = true;
    _isSubPackageShown = false;
}

void CampaignManager::Dispose() {
    UnregisterTimerAndDisposeCampaigns();
    _onContextChanged.Cancel();
    _onItemPurchased.Cancel();
    _onCatalogue.Cancel();
}

}    // namespace Tessaro
