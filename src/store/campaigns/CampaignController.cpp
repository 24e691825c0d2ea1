#include "store/campaigns/CampaignController.h"

#include <algorithm>
#include <utility>

#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/ITrackService.h"
#include "engine/base/type_name.h"
#include "lobby/models/SettingsModel.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "shell/events/ITimerManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "store/models/Sellable.h"

namespace Tessaro {

CampaignController::CampaignController(IServiceLocator& locator, IContext* context,
                                       std::shared_ptr<CampaignModel> model, Kind kind)
    : DisposableBaseController(locator, context)
    , _userModel(locator.Require<UserModel>())
    , _timerManager(locator.Require<ITimerManager>())
    , _optimizationService(locator.Require<IOptimizationService>())
    , _model(std::move(model))
    , _timedModel(std::dynamic_pointer_cast<TimedCampaignModel>(_model))
    , _kind(kind)
    , _settings(locator.Require<SettingsModel>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _purchase(locator) {}

bool CampaignController::HasOffer() const {
    return _model->IsCampaignActive() && Products().size() >= _kind.FewestProducts &&
           std::ranges::all_of(Products(), IsSellable);
}

bool CampaignController::IsInPopupExperiment() const {
    const auto variables =
        _optimizationService->GetVariablesForExperiment(Constants::Optimization::CampaignPopupExperiment);
    return variables && !variables->empty();
}

engine::Subscriptions CampaignController::RegisterTickRemainingTime(std::function<void(std::int64_t)> onTick,
                                                                    std::function<void()> onFinish) {
    engine::Subscriptions subscriptions;
    if (!_timedModel) return subscriptions;
    subscriptions.Add(_timedModel->OnTickAction, std::move(onTick));
    subscriptions.Add(_timedModel->OnFinishAction, std::move(onFinish));
    return subscriptions;
}

// --- the popup

void CampaignController::Show() {
    if (ViewLoading() || ViewLoaded()) return;
    engine::ReportIfFails(Show(nullptr));
}

engine::Task<> CampaignController::LoadView() {
    ReadExperiment();
    return RequestAutoDisplay();
}

void CampaignController::OnRequestDisplaySucceed() {
    if (!HasOffer()) return Hide();    // the campaign ended while its popup waited
    engine::ReportIfFails(LoadInto(_campaignView, ChooseView(), ViewLayer::Top));
}

void CampaignController::OnViewLoaded() {
    if (!HasOffer()) return Hide();    // the campaign ended while the view loaded
    _campaignView->SetController(this);
    ShowProducts();
    _campaignView->SetLanguage(_settings->LanguageCode());
    FillView(*_campaignView);
    Track("view", FirstProductId(), _kind.Name);
    if (!_timedModel) return;
    WhileLoaded(_timedModel->OnTickAction, [this](std::int64_t seconds) { _campaignView->SetRemainingTime(seconds); });
    WhileLoaded(_timedModel->OnFinishAction, [this] {
        if (!_purchase.IsRunning()) Hide();
    });
}

void CampaignController::ShowProducts() {
    _shownProducts = Products();
    _campaignView->SetProducts(_shownProducts);
}

void CampaignController::OnCloseButtonPressed() {
    if (!ViewLoaded() || _purchase.IsRunning()) return;
    Track("click", FirstProductId(), "close");
    Hide();
}

void CampaignController::Hide() {
    _model->Source.reset();
    DisposableBaseController::Hide();
}

// Hiding also gives up its place in the queue of popups.
void CampaignController::Dispose() {
    _purchase.Abandon();
    Hide();
}

// --- the purchase

void CampaignController::OnPurchaseButtonPressed(const std::shared_ptr<ProductItem>& product) {
    if (!ViewLoaded() || _purchase.IsRunning()) return;
    Logger::Info("{0}.OnPurchaseButtonPressed: Current chip: {1}, item; productId: {2}, amount: {3}, price: {4}",
                 Name(), _userModel->Chips, product->ProductId, product->Amount(), product->Price());
    _purchase.Start(
        product, [this](AnalyticsEvent sold) { OnPurchaseSucceeded(std::move(sold)); },
        [this](const Error& error) { OnPurchaseFailed(error); });
    Track("click", product->ProductId, "accept");
}

void CampaignController::OnPurchaseSucceeded(AnalyticsEvent sold) {
    Logger::Info("{0}.OnPurchaseSucceeded", Name());
    sold.Kingdom = _localTrackingService->GetActivePath(1);
    sold.Phylum = _kind.Name;
    sold.Class = "offer";
    sold.Genus = _userModel->Genus();
    _trackService->Track(sold);
    Hide();
}

void CampaignController::OnPurchaseFailed(const Error& error) {
    Logger::Info("{0}.OnPurchaseFailed: Reason : {1}", Name(), error.ForLog());
    if (!HasOffer()) return Hide();                                              // its time may have run out meanwhile
    if (_campaignView && _shownProducts != Products()) return ShowProducts();    // the store has changed them
    if (_kind.ClosesOnFailedPurchase) Hide();
}

void CampaignController::Track(const char* counter, const std::string& productId, const char* family) const {
    const std::string source = _model->Source.value_or("");
    _trackService->Track({.Counter = counter,
                          .Kingdom = source.empty() ? _localTrackingService->GetActivePath(1) : source,
                          .Phylum = "offer",
                          .Class = productId,
                          .Family = family,
                          .Genus = _userModel->Genus(),
                          .Attribute = _model->UniqueId()});
}

std::string CampaignController::FirstProductId() const {
    return Products().empty() ? "" : Products().front()->ProductId;
}

std::string CampaignController::Name() const { return engine::ShortTypeName(typeid(*this)); }

}    // namespace Tessaro
