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

std::shared_ptr<ProductItem> InGameCampaignController::ChooseProduct() const {
    constexpr float betsToHave = 1.5f;
    const float enough = std::ceil(static_cast<float>(_activeGameModel->GameCost) * betsToHave);
    const std::int64_t missing = static_cast<std::int64_t>(enough) - _userModel->Chips;
    const bool isNeeded = !_activeGameModel->AmISpectator() && missing >= 0;
    return isNeeded ? GetProduct(_productsData->Chips(), missing) : nullptr;
}

bool InGameCampaignController::IsPreconditionsSatisfied() const {
    const bool isOpen = ViewLoading() || ViewLoaded();
    return !isOpen && _productsData->IsMobileProductsReady && ChooseProduct();
}

engine::Task<> InGameCampaignController::LoadView() {
    return LoadInto(_offerView, ViewName::InGameCampaign, ViewLayer::Top, this);
}

void InGameCampaignController::OnViewLoaded() {
    for (auto* phase :
         {&_activeGameModel->OnGameEnd, &_activeGameModel->OnGameStarting, &_activeGameModel->OnGamePlaying})
        WhileLoaded(*phase, [this] { FollowGame(); });
    WhileLoaded(_productsData->OnMobileProductsReady, [this] { FollowStore(); });
    // The offer closes once its package is bought, wherever that was.
    WhileLoaded(_billingService->OnItemPurchased, [this](const std::string& productId) {
        if (_model->ProductItem && _model->ProductItem->ProductId == productId)
            Context->Close<IInGameCampaignController>();
    });
}

void InGameCampaignController::OnViewShown() {
    BaseController::OnViewShown();
    FollowGame();
}

// The panels between two games cover a part of the offer.
void InGameCampaignController::FollowGame() {
    const bool isPlaying = _activeGameModel->GameState() == ActiveGameModel::State::Playing;
    _offerView->StepAside(!isPlaying);
    if (isPlaying && !_model->IsTimerStarted) Begin();
}

void InGameCampaignController::Begin() {
    constexpr int seconds = Constants::Game::InGameCampaignDurationInSecond;
    const auto product = ChooseProduct();
    if (!product) return Context->Close<IInGameCampaignController>();
    Offer(product);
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

void InGameCampaignController::Offer(std::shared_ptr<ProductItem> product) {
    _offerView->SetProduct(*product);
    _model->ProductItem = std::move(product);
}

// A package that the store has changed or withdrawn gives way to one that it has.
void InGameCampaignController::FollowStore() {
    const ProductsData::Products& packages = _productsData->Chips();
    if (!_model->ProductItem || std::ranges::count(packages, _model->ProductItem)) return;
    if (const auto product = ChooseProduct()) Offer(product);
    else Context->Close<IInGameCampaignController>();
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
            // It stays unfolded if it now offers another package, which the player hasn't seen yet.
            if (_offerView && _model->ProductItem == product) _offerView->Collapse(true);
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
