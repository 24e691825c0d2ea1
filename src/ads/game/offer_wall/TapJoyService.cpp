/*
 * Keeps the store's offer walls in step with the backend and has reported rewards credited one by
 * one. A return to the menu or a new catalogue leads to a status request, held back when the last
 * one is recent. SetOpenStatus records which walls are open and lists their products, while
 * AddRewards queues the amounts and shows one popup for them. The popup's button starts the first
 * reward, and the end of each post-purchase flow starts the next until the queue is empty. The
 * chip count noted at the request tells later whether a reward has already reached the balance.
 */
#include "ads/game/offer_wall/TapJoyService.h"

#include <algorithm>

#include "ads/game/offer_wall/TapJoyLog.h"
#include "engine/base/clock.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/texts/texts.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/IsRecent.h"
#include "shell/utils/TextIcons.h"
#include "shell/utils/Util.h"
#include "web_api/events/ads/TapJoyStatusEvent.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

namespace {

// Triggers that follow one another within this span share one request: after a request at second
// 1000, a return to the menu at 1005 sends nothing.
constexpr engine::TimeSpan StatusInterval(10 * engine::TimeSpan::TicksPerSecond);

// The store's entry that opens an offer wall, in the player's language.
std::shared_ptr<ProductItem> MakeOfferProduct(const char* id, const char* titleTerm) {
    const auto product = std::make_shared<ProductItem>();
    product->ProductId = id;
    product->Title = Util::Localized(titleTerm);
    product->Description = Util::Localized("store_tapjoy_product_button");
    product->IsTapjoyOffer = product->IsStoreProduct = true;
    product->Interval = product->OldInterval = "0";
    product->Prices = ProductPrice{.USD = "-1", .TRY = "-1", .EUR = "-1"};
    return product;
}

}    // namespace

// The track handler receives *this while the service is still being built, so its constructor may
// store the reference but must not call through it. The subscriptions below capture a plain this,
// and Dispose drops them.
TapJoyService::TapJoyService(IServiceLocator& locator)
    : _locator(locator)
    , _packageProvider(locator.Require<IVantorPackageProvider>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _requestService(locator.Require<IRequestService>())
    , _productsData(locator.Require<ProductsData>())
    , _userModel(locator.Require<UserModel>())
    , _optimizationService(locator.Require<IOptimizationService>())
    , _trackHandler(locator, *this) {
    LogTapJoy(__func__, " Creating TapjoyService.");
    _subscriptions.Add(_productsData->OnMobileProductsReady, [this] {
        ListOffers();    // a new catalogue comes without them
        if (_userModel->IsSignedIn()) CheckStatus();
    });
    _subscriptions.Add(locator.Require<ITransitionManager>()->OnTransitionCompleted,
                       [this](ContextType, ContextType current) {
                           if (current == ContextType::Menu) CheckStatus();
                       });
    _subscriptions.Add(_postPurchaseData->OnPostPurchaseCompleted, [this] { StartRewarding(); });
    _subscriptions.Add(_userModel->OnAuthenticated, [this] {
        _rewards.clear();    // the new balance has them
        _multiplier = 0;     // it may be another player's
        OnAssignmentReady();
    });
    _subscriptions.Add(_optimizationService->OnAssignmentsReady, [this] { OnAssignmentReady(); });
    // Titles are translated when a product is made. ListOffers skips a list that already has an
    // offer, so the old entries must go first or they would keep the former language.
    _subscriptions.Add(engine::texts.LanguageChanged, [this] {
        _productsData->RemoveTapjoyOffers();
        ListOffers();
    });
}

// The status answer has its own subscription outside the group, so it needs its own cancel; its
// handler captures this too.
void TapJoyService::Dispose() {
    _subscriptions.Clear();
    _onStatusAnswer.Cancel();
}

// --- which walls are open

void TapJoyService::CheckStatus() {
    if (_locator.Require<IWebService>()->WebToken().empty()) return;    // the backend wouldn't know who asks
    const std::int64_t now = engine::clock.UnixSeconds();
    if (IsRecent(engine::DateTime::FromUnixSeconds(_lastSendTime), StatusInterval)) return;
    // Noted before the request goes out, because the backend may pay during it. StartRewarding
    // measures the increase from this count.
    _chipsAtRequest = _userModel->Chips;
    const auto request = std::make_shared<TapJoyStatusEvent>(_locator);
    // Subscribed before Execute so that the answer can't be missed. The assignment replaces the
    // handle of the previous request.
    _onStatusAnswer = request->OnCompleted.Subscribe([this] { FetchUntoldReward(); });
    _lastSendTime = now;
    request->Execute();
}

// The backend pays out rewards when it is asked for the status. If that answer is lost, the next one names no reward,
// even if the network resent the same request: only the balance shows it.
void TapJoyService::FetchUntoldReward() {
    // With rewards queued, StartRewarding settles the balance itself, so no extra refresh is sent.
    // A purchase type that is still set holds the refresh back as well.
    const bool isAwaited =
        !_rewards.empty() || _postPurchaseData->PurchaseType() != PostPurchaseData::PurchaseCurrency::None;
    if (!isAwaited && _userModel->IsSignedIn()) _requestService->SendUserRefreshChips();
}

// Leaves the time of the last request alone, so a status check soon afterwards is still held back.
// Clear lifts that limit too.
void TapJoyService::Reset() {
    _productsData->RemoveTapjoyOffers();
    _activePlacements.clear();
}

// The next player's walls aren't known yet.
void TapJoyService::Clear() {
    Reset();
    // Zero stands for 1970, which is never recent, so the next CheckStatus passes the interval
    // test.
    _lastSendTime = 0;
}

// Listeners are told on each call that finds the products ready, even if nothing changed. The
// status is true as soon as one of the two walls is open.
void TapJoyService::SetOpenStatus(bool isChipOpen, bool isDiamondOpen) {
    if (!_productsData->IsMobileProductsReady) {
        _lastSendTime = 0;    // so the status is asked for again once the products are ready
        return LogTapJoy(__func__, "Product data list null");
    }
    SetActive(PlacementType::ChipsOfferWall, isChipOpen);
    SetActive(PlacementType::DiamondOfferWall, isDiamondOpen);
    ListOffers();
    const bool status = !_activePlacements.empty();
    LogTapJoy(__func__, "Status has changed: {0}", status);
    OnTapJoyServiceStatus.Raise(status);
}

// Without the SDK an open wall is treated as closed, so the set stays empty and no offer gets
// listed. Repeating a call with the same values changes nothing.
void TapJoyService::SetActive(PlacementType placementType, bool isOpen) {
    if (isOpen && TapJoySdk::IsPresent()) _activePlacements.insert(placementType);
    else _activePlacements.erase(placementType);
}

// Runs after a new catalogue, a status and a language change, so it first looks for an offer in
// each list. Two calls in a row therefore leave one entry per open wall, not two.
void TapJoyService::ListOffers() {
    const auto isListed = [](const ProductsData::Products& products) {
        return std::ranges::any_of(products, [](const auto& product) { return product->IsTapjoyOffer; });
    };
    if (IsChipOfferActive() && !isListed(_productsData->Chips()))
        _productsData->AddProducts(
            {MakeOfferProduct(Constants::TapJoy::TapJoyChipOfferProductId, "store_tapjoy_chip_product_title")});
    if (IsDiamondOfferActive() && !isListed(_productsData->Diamonds))
        _productsData->Diamonds.push_back(
            MakeOfferProduct(Constants::TapJoy::TapJoyDiamondOfferProductId, "store_tapjoy_diamond_product_title"));
}

// An early return keeps the promotion as it was. After a sign-in the multiplier has just been set
// to 0, so a player without the experiment's variables gets no promotion.
void TapJoyService::OnAssignmentReady() {
    const auto variable = [this](const char* name) {
        return _optimizationService->GetVariableValueForExperiment(Constants::Optimization::TapjoyPromoExperiment,
                                                                   name);
    };
    const auto currencyText = variable("currency_type"), multiplierText = variable("multiplier");
    if (!currencyText || !multiplierText) return;
    const auto currency = engine::EnumValue<TapjoyPromoCurrencyType>(*currencyText);
    // An empty result differs from both values and returns here as well, so the dereferences below
    // always have a currency.
    if (currency != TapjoyPromoCurrencyType::Chip && currency != TapjoyPromoCurrencyType::Diamond) return;
    if (!engine::TryParseNumber(*multiplierText, engine::NumberStyle::Whole, _multiplier)) return;
    _promoCurrencyType = *currency;
    Logger::Info("[TapJoyService]::[OnAssignmentReady] Currency Type: {0}, Multiplier: {1}",
                 engine::EnumName(*currency), _multiplier);
}

// --- rewards

void TapJoyService::AddRewards(std::int64_t totalChip, std::int64_t totalDiamond) {
    // Chips and diamonds share one popup but are queued apart, chips first, since each needs its
    // own post-purchase run. Amounts of 0 or less are dropped: 500 chips and 0 diamonds give one
    // text and one queue entry.
    std::vector<std::string> amounts;
    const auto add = [&](const Reward& reward, int icon) {
        constexpr char spaceInLine[] = "\u00A0";    // a no-break space
        if (reward.Amount <= 0) return;
        amounts.push_back(Util::NumberToString(reward.Amount) + spaceInLine + TextIcons::Tag(icon));
        _rewards.push_back(reward);
    };
    add({PostPurchaseData::PurchaseCurrency::Chip, totalChip, _chipsAtRequest}, TextIcons::Chip);
    add({PostPurchaseData::PurchaseCurrency::Diamond, totalDiamond, _chipsAtRequest}, TextIcons::Diamond);
    if (amounts.empty()) return;

    // The popup may outlive the service, so its button holds a weak pointer and does nothing once
    // the service is gone. This requires the service to be owned by a shared_ptr.
    const auto collect = [weak = weak_from_this()] {
        if (const auto self = weak.lock()) self->StartRewarding();
    };
    const auto popup = Messages::Notice(Util::Localized("offerwall_rewarded_pop_up_text", engine::Join(amounts, " & ")),
                                        Messages::ClosingButton(PopupButtonType::Check, collect))
                           .WithRichMessage()
                           .Build();
    _locator.Require<IBasicPopupManager>()->CreateBasicPopup(popup);    // it is registered after this service
}

// The game server's answer starts an animation, whose end calls this again for the next reward.
void TapJoyService::StartRewarding() {
    if (_rewards.empty()) return;
    // Copied, because pop_front destroys the element. It leaves the queue before the crediting
    // starts, so a nested call would take the next reward and not this one again.
    const Reward reward = _rewards.front();
    _rewards.pop_front();
    const bool isChip = reward.Currency == PostPurchaseData::PurchaseCurrency::Chip;
    _trackHandler.TrackCompletedEvent(
        isChip ? PlacementType::ChipsOfferWall : PlacementType::DiamondOfferWall,
        {.Currency = isChip ? "chip" : "diamond", .Amount = std::to_string(reward.Amount), .TaskInfo = ""});

    // Set before either branch, so that the currency is known when the flow completes. With 1000
    // chips at the request and a reward of 500, a balance of 1500 completes at once, while 1000
    // asks the server. Diamonds always ask.
    _postPurchaseData->SetPurchaseType(reward.Currency);
    // The home screen asks for the balance too. If that has brought the chips, another answer would show no increase.
    if (isChip && _userModel->Chips - reward.ChipsBefore >= reward.Amount)
        _postPurchaseData->CompletePostPurchase(reward.Amount);
    else _requestService->SendUserRefreshChips();
}

}    // namespace Tessaro
