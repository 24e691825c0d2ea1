#include "store/campaigns/InGameCampaignController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "shell/events/ITimerManager.h"
#include "shell/logging/Logger.h"
#include "shell/screens/ViewName.h"
#include "shell/utils/Constants.h"
#include "store/billing/IBillingService.h"
#include "store/models/Sellable.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

static constexpr char TableOfferName[] = "client_offer";

InGameCampaignController::InGameCampaignController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _model(locator.Require<InGameCampaignModel>())
    , _productsData(locator.Require<ProductsData>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _userModel(locator.Require<UserModel>())
    , _timerManager(locator.Require<ITimerManager>())
    , _trackService(locator.Require<ITrackService>())
    , _billingService(locator.Require<IBillingService>())
    , _purchase(locator) {}

std::shared_ptr<ProductItem> InGameCampaignController::GetProduct(ProductsData::Products packages,
                                                                  std::int64_t neededChips) {
    std::erase_if(packages, [](const auto& package) { return !package->IsStoreProduct || !IsSellable(package); });
    if (packages.empty()) return nullptr;
    std::ranges::stable_sort(packages, {}, &ProductItem::AmountAsLong);
    auto chosen = std::ranges::lower_bound(packages, neededChips, {}, &ProductItem::AmountAsLong);
    if (chosen == packages.end()) {
        Logger::Warn("calculated index to show offer is probably wrong and it will be clamped!");
        chosen = packages.begin();
    }
    Logger::Info("InGameCampaignController GetProduct {0}", chosen - packages.begin());
    return *chosen;
}

bool InGameCampaignController::IsPreconditionsSatisfied() const {
    constexpr float betsToHave = 1.5f;
    const bool isOpen = ViewLoading() || ViewLoaded();
    if (isOpen || _activeGameModel->AmISpectator() || !_productsData->IsMobileProductsReady) return false;
    const float enough = std::ceil(static_cast<float>(_activeGameModel->GameCost) * betsToHave);
    _model->ProductItem = GetProduct(_productsData->Chips(), static_cast<std::int64_t>(enough) - _userModel->Chips);
    return _model->ProductItem != nullptr;
}

engine::Task<> InGameCampaignController::LoadView() {
    return LoadInto(_offerView, ViewName::InGameCampaign, ViewLayer::Top, this);
}

void InGameCampaignController::OnViewLoaded() {
    // The offer closes once its package is bought, wherever that was.
    WhileLoaded(_billingService->OnItemPurchased, [this](const std::string& productId) {
        if (_model->ProductItem->ProductId == productId) Context->Close<IInGameCampaignController>();
    });
}

void InGameCampaignController::OnViewShown() {
    constexpr int seconds = Constants::Game::InGameCampaignDurationInSecond;
    BaseController::OnViewShown();
    _offerView->SetProduct(*_model->ProductItem);
    _offerView->SetRemainingTime(seconds);
    _model->StartTimer(seconds);
    const auto onTick = [view = _offerView](std::int64_t remaining) {
        if (view) view->SetRemainingTime(remaining);
    };
    const auto onFinished = WhileHere([this] { Context->Close<IInGameCampaignController>(); });
    _timerManager->StartTimer(
        std::make_shared<TimeData>(Constants::Game::InGameCampaignTimerKey, seconds, onTick, onFinished),
        /*isFinishedCalled=*/true);
    _model->Source = "table";
    Track("view", TableOfferName);
}

// A closed offer is over: the next one starts with a new view, product and countdown.
void InGameCampaignController::Hide() {
    BaseController::Hide();
    UnloadView();
}

void InGameCampaignController::OnViewUnloadStarted() {
    _timerManager->Kill(Constants::Game::InGameCampaignTimerKey);
    _model->IsTimerStarted = false;
    _model->ProductItem = nullptr;
}

void InGameCampaignController::Dispose() {
    _purchase.Abandon();
    BaseController::Dispose();
}

void InGameCampaignController::OnExpandClicked() {
    _model->Source = "table_widget";
    Track("view", TableOfferName);
}

void InGameCampaignController::OnPurchaseButtonClicked() {
    const auto product = _model->ProductItem;
    if (!product || _purchase.IsRunning()) return;
    Logger::Info("InGameCampaignController.OnPurchaseButtonClicked: Product: {0} - {1} - {2}", product->ProductId,
                 product->Price(), product->AmountAsLong());
    _purchase.Start(
        product, [this](AnalyticsEvent sold) { OnPurchaseSucceeded(std::move(sold)); },
        [this, product](const Error&) {
            if (!_offerView) return;
            if (std::ranges::count(_productsData->Chips(), product)) {
                _offerView->Collapse(true);
            } else {    // the store has changed it, and would refuse it again
                Context->Close<IInGameCampaignController>();
                Context->Open<IInGameCampaignController>();
            }
        });
    Track("click", "accept");
}

void InGameCampaignController::OnPurchaseSucceeded(AnalyticsEvent sold) {
    sold.Kingdom = _model->Source;
    sold.Phylum = TableOfferName;
    sold.Class = "offer";
    sold.Genus = _userModel->Genus();
    _trackService->Track(sold);
}

void InGameCampaignController::Track(const char* counter, const char* family) const {
    if (!_model->ProductItem) return;
    _trackService->Track({.Counter = counter,
                          .Kingdom = _model->Source,
                          .Phylum = "offer",
                          .Class = _model->ProductItem->ProductId,
                          .Family = family,
                          .Genus = _userModel->Genus(),
                          .Attribute = _model->UniqueId()});
}

}    // namespace Tessaro
