#include "web_api/events/store/FetchProductsEvent.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "core_runtime/util/StringUtil.h"
#include "engine/base/errors.h"
#include "engine/json/json.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "shell/events/ITimerManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "store/billing/IBillingService.h"
#include "store/models/CampaignModels.h"
#include "store/models/ProductsData.h"
#include "web_api/models/ProductItem.h"
#include "web_api/requests/StoreRequests.h"

namespace Tessaro {

namespace {

// The chip products that the sub-package offer shows if at least as many are in a campaign.
constexpr std::array<std::size_t, 3> SubPackagePositions{6, 2, 1};

// Without one it isn't sold anywhere.
bool HasAmount(const std::shared_ptr<ProductItem>& product) {
    return product->AmountAsLong() > 0 && !product->Amount().empty();
}

void ReportUnsellable(const FetchProductsResponse& answer) {
    for (const auto& package :
         {answer.Default, answer.Diamonds, answer.ChipOffer, answer.AutoCampaign, answer.AlmostFree})
        for (const auto& product : package.value_or(ProductPackage()).Products())
            if (!HasAmount(product))
                Logger::Error("[FetchProductsEvent] {0} isn't sold: its amount is \"{1}\"", product->ProductId,
                              product->Interval);
}

// A package that hasn't changed stays the same record, so whoever shows it sees that there is nothing new.
ProductsData::Products AsStoreProducts(ProductsData::Products products, const ProductsData::Products& before) {
    for (auto& product : products) {
        const auto known = std::ranges::find(before, product->ProductId, &ProductItem::ProductId);
        if (known != before.end() && engine::WriteJson(**known) == engine::WriteJson(*product)) product = *known;
        product->IsStoreProduct = true;
    }
    return products;
}

bool IsSameOffer(const ProductsData::Products& before, const ProductsData::Products& now) {
    return !now.empty() && std::ranges::equal(before, now, [](const auto& a, const auto& b) {
        return a->ProductId == b->ProductId && a->Interval == b->Interval;
    });
}

bool IsInCampaign(const std::shared_ptr<ProductItem>& product) {
    const std::string* name = product->Campaign.Text();
    return name ? !name->empty() && *name != "DEFAULT" : !product->Campaign.IsNone();
}

std::optional<CampaignDetails> DetailsOfCampaign(const ProductsData::Products& products) {
    if (products.empty() || !products.front()->Campaign.Map()) return std::nullopt;
    try {
        const auto details = engine::ReadJson<CampaignDetails>(engine::WriteJson(products.front()->Campaign));
        return details.Countdown >= 0 ? std::optional(details) : std::nullopt;
    } catch (const engine::FormatError&) { return std::nullopt; }
}

// The model owns this countdown, so the callbacks hold it weakly.
std::shared_ptr<TimeData> MakeCampaignCountdown(const std::shared_ptr<TimedCampaignModel>& model,
                                                std::int64_t seconds) {
    const std::weak_ptr<TimedCampaignModel> weak = model;
    const auto onTick = [weak](std::int64_t remaining) {
        if (const auto campaign = weak.lock()) campaign->OnTick(remaining);
    };
    const auto onFinished = [weak] {
        const auto campaign = weak.lock();
        if (!campaign) return;
        campaign->SetIsCampaignActive(false);
        campaign->OnFinish();
    };
    return std::make_shared<TimeData>(model->Key(), seconds, onTick, onFinished);
}

}    // namespace

FetchProductsEvent::FetchProductsEvent(IServiceLocator& locator)
    : BackendEvent(locator)
    , _userModel(locator.Require<UserModel>())
    , _productsData(locator.Require<ProductsData>())
    , _timerManager(locator.Require<ITimerManager>())
    , _billingService(locator.Require<IBillingService>())
    , _optimizationService(locator.Require<IOptimizationService>())
    , _subPackage(locator.Require<SubPackageCampaignModel>())
    , _chipOffer(locator.Require<ChipOfferCampaignModel>())
    , _autoCampaign(locator.Require<AutoCampaignModel>())
    , _cheapestCampaign(locator.Require<CheapestCampaignModel>()) {}

std::shared_ptr<WebRequest> FetchProductsEvent::GenerateRequest() {
    _userId = _userModel->UserId;
    _onItemPurchased =
        _billingService->OnItemPurchased.Subscribe([this](const std::string& product) { _sold.insert(product); });
    return std::make_shared<FetchProductsRequest>(_userId, IsAlmostFreeActive());
}

bool FetchProductsEvent::IsAlmostFreeActive() const {
    using Constants::Optimization::AlmostFreeExperiment;
    const auto variant = _optimizationService->GetVariantForExperiment(AlmostFreeExperiment);
    Logger::Info("Is Almost Free experiment {0}", variant.value_or(""));
    const auto isActive =
        _optimizationService->GetVariableValueForExperiment(AlmostFreeExperiment, "is_almost_free_active");
    return Vantor::Core::Util::StringUtil::ParseBool(isActive, false);
}

void FetchProductsEvent::OnAnswer(const FetchProductsResponse& answer) {
    if (_userId != _userModel->UserId) return FailWith("The catalogue is another player's");
    // The store is asked about often, and one odd answer must not empty it.
    if (answer.IsEmpty() && !_productsData->Chips().empty()) return FailWith("An answer without packages");
    ReportUnsellable(answer);
    FillProducts(answer);
    FillSubPackageOffer(answer.Default.value_or(ProductPackage()));
    if (answer.ChipOffer) FillChipOffer(*answer.ChipOffer);
    if (answer.AutoCampaign) StartCampaign(_autoCampaign, *answer.AutoCampaign);
    if (answer.AlmostFree) StartCampaign(_cheapestCampaign, *answer.AlmostFree);
    KeepOffers();
    _billingService->InitializeInventory();
    OnEventSucceeded();
}

void FetchProductsEvent::FillProducts(const FetchProductsResponse& answer) {
    if (answer.Diamonds) _productsData->Diamonds = AsStoreProducts(answer.DiamondProducts(), _productsData->Diamonds);
    if (answer.Optimization) _productsData->OptimizationProducts = answer.Optimization->Products();
    if (answer.Wheel) {
        _productsData->WheelProducts = answer.Wheel->Products();
        Logger::Info("wheel {0}", engine::WriteJson(_productsData->WheelProducts));
    }
    _productsData->SetChips(AsStoreProducts(answer.ChipProducts(), _productsData->Chips()));
}

void FetchProductsEvent::FillSubPackageOffer(const ProductPackage& package) {
    if (!package.PopupURL.empty()) _subPackage->PopupUrl = package.PopupURL;
    _subPackage->Products.clear();
    const ProductsData::Products& chips = _productsData->Chips();
    if (chips.size() <= SubPackagePositions.front()) return;
    if (std::ranges::count_if(chips, IsInCampaign) < std::ssize(SubPackagePositions)) return;
    for (const std::size_t position : SubPackagePositions) _subPackage->Products.push_back(chips[position]);
}

void FetchProductsEvent::FillChipOffer(const ProductPackage& package) {
    const ProductsData::Products products = package.Products();
    const std::int64_t threshold = package.Rules() ? package.Rules()->Threshold : 0;
    if (IsSameOffer(_chipOffer->Products, products)) {
        if (threshold > 0) _chipOffer->Threshold = threshold;
        return;
    }
    _productsData->AddProducts(products);
    if (products.empty() || IsSold(products)) return;
    if (threshold <= 0) return Logger::Error("[FetchProductsEvent] {0} doesn't say for whom it is", _chipOffer->Key());
    _timerManager->Kill(_chipOffer->Key());    // the last offer's countdown would end this one too
    _chipOffer->Initialize(products, threshold, MakeCampaignCountdown(_chipOffer, ChipOfferCampaignModel::Countdown));
}

// A campaign sells once, and this answer may be older than the sale.
bool FetchProductsEvent::IsSold(const ProductsData::Products& products) const {
    return std::ranges::any_of(products, [this](const auto& product) { return _sold.contains(product->ProductId); });
}

void FetchProductsEvent::StartCampaign(const std::shared_ptr<ScheduledCampaignModel>& model,
                                       const ProductPackage& package) {
    const ProductsData::Products products = package.Products();
    const auto details = DetailsOfCampaign(products);
    if (details && IsSameOffer(model->Product, products) && model->GoesOn(details->Countdown)) return;
    _productsData->AddProducts(products);
    if (IsSold(products)) return;
    if (!details || details->Countdown == 0)
        return Logger::Error("[FetchProductsEvent] {0} doesn't say how long it runs", model->Key());
    const auto countdown = MakeCampaignCountdown(model, details->Countdown);
    model->Initialize(products, details->Countdown, countdown, details->GroupId);
    _timerManager->StartTimer(countdown);
}

// What was offered before can still be bought, or its payment may still be under way, though the backend may list it
// only once.
void FetchProductsEvent::KeepOffers() const {
    for (const auto* offer : {&_chipOffer->Products, &_autoCampaign->Product, &_cheapestCampaign->Product})
        for (const auto& product : *offer)
            if (!_productsData->Find(product->ProductId).Item) _productsData->AddProducts({product});
}

}    // namespace Tessaro
