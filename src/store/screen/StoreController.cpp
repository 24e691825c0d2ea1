/*
 * Decides whether the store may open, then fills its pages and handles what the user does on them.
 * IsPreconditionsSatisfied stops an opening without prices or products. After loading, OnViewShown
 * builds the pages, and ShowPages runs again when prices or the offer wall's status change.
 * Purchases, coupon codes and the offer wall start from listener calls, which IsBusy turns away
 * while a purchase or a code check is pending. StoreData is shared with the tracker and is reset
 * on hiding, so events that need it must be prepared before the store closes.
 */
#include "store/screen/StoreController.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/base/format.h"
#include "server_link/models/UserModel.h"
#include "shell/audio/IAudioController.h"
#include "shell/events/ErrorTypeNames.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "social/SocialScreens.h"
#include "store/IStoreStock.h"
#include "store/models/Sellable.h"
#include "store/partners/IPartnerService.h"

namespace Tessaro {
namespace {

// Links each coupon page to its partner. ShowPages reads it to add pages and
// OnPartnerCodeSubmitted to find whom to ask, so a section left out here gets no page and its
// codes are ignored.
constexpr std::pair<EStoreSection, PartnerType> PartnerPages[] = {{EStoreSection::Dodov, PartnerType::Dodov},
                                                                  {EStoreSection::VidozOve, PartnerType::Vidozove}};

// The store flag is needed in both cases. An offer wall entry then passes without IsSellable,
// while an ordinary product needs it too.
bool BelongsInStore(const std::shared_ptr<ProductItem>& product) {
    return product->IsStoreProduct && (product->IsTapjoyOffer || IsSellable(product));
}

}    // namespace

// The message subscription starts here, before there is a view, so its handler may use only the
// context and StoreData.
StoreController::StoreController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _productsData(locator.Require<ProductsData>())
    , _storeData(locator.Require<StoreData>())
    , _userModel(locator.Require<UserModel>())
    , _loadingController(locator.Require<ILoadingController>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _audioController(locator.Require<IAudioController>())
    , _partnerService(locator.Require<IPartnerService>())
    , _tapJoyService(locator.Require<ITapJoyService>())
    , _stock(locator.Require<IStoreStock>())
    , _purchase(locator)
    , _tracker(locator, context)
    , _offerWall(locator)
    , _onMessageReceive(locator.Require<IJSMessageReceiver>()->MessageReceive.Subscribe(
          std::bind_front(&StoreController::OnMessageReceive, this))) {}

// An open store is refused silently and before the reset, so the StoreData it is using survives.
// Other refusals reset StoreData, ask for the missing stock and show an alert.
bool StoreController::IsPreconditionsSatisfied() const {
    if (Context->IsOpen<IStoreController>()) return false;    // the table's buttons can be pressed beside the panel
    const bool hasPrices = _productsData->IsMobileProductsReady;
    if (hasPrices && _productsData->Filled()) return true;
    _storeData->Reset();    // as closing the store does
    _stock->FetchMissing();
    if (!hasPrices) Logger::Info("StoreController::IsPreconditionsSatisfied: Mobile products are not ready.");
    // Missing prices take precedence: if prices and products are both absent, the user sees the
    // message about backend access, with the check button.
    ShowAlertPopup(Util::Localized(hasPrices ? "dirar_generic_error" : "buy_chips_failure_no_backend_access"),
                   !hasPrices);
    return false;
}

engine::Task<> StoreController::LoadView() {
    const bool isAtTable = _userModel->CurrentContext == ContextType::Game;
    return LoadInto(_view, isAtTable ? ViewName::InGameStoreView : ViewName::StoreView, ViewLayer::Top, this);
}

void StoreController::OnViewLoaded() {
    WhileLoaded(_partnerService->OnPartnerCodeSucceed, std::bind_front(&StoreController::OnPartnerCodeSuccess, this));
    WhileLoaded(_partnerService->OnPartnerCodeFailed, std::bind_front(&StoreController::OnPartnerCodeFailure, this));
    // An event that comes while the store does not count as open is skipped. Nothing is lost, as
    // OnViewShown builds the pages from current data.
    const auto showAnew = [this] {
        if (Context->IsOpen<IStoreController>()) ShowPages();
    };
    WhileLoaded(_productsData->OnMobileProductsReady, showAnew);
    WhileLoaded(_tapJoyService->OnTapJoyServiceStatus, [showAnew](bool) { showAnew(); });
}

// A purchase under way goes on without the store, but its overlay must not cover the next context.
void StoreController::OnViewUnloadStarted() {
    _onMessageReceive.Cancel();
    _purchase.Abandon();
    _tracker.DropPostPurchaseEvent();
    // A code check may still be unanswered, and its answer is listened to through WhileLoaded, so
    // the hold has to be given back here.
    SetActiveLoadingController(false);
}

// The pages are set before the section is chosen, since a section can be brought into view only
// when it has a page.
void StoreController::OnViewShown() {
    BaseController::OnViewShown();
    ShowPages();
    _view->SetSectionActive(_storeData->StoreSection());
    _tracker.TrackVisit();
    _stock->FetchAnew();
}

// Rebuilds the whole list each time. The chips and diamonds pages are there even when empty, and
// partner pages follow in table order. With a campaign for Dodov alone, the result is Chips,
// Diamonds, Dodov.
void StoreController::ShowPages() {
    std::vector pages{PageOf(EStoreSection::Chips, _productsData->Chips()),
                      PageOf(EStoreSection::Diamonds, _productsData->Diamonds)};
    for (const auto& [section, partner] : PartnerPages) {
        const bool hasCampaign = _partnerService->GetPartner(partner).has_value();
        if (hasCampaign) pages.push_back(PageOf(section, {}));
        // Reported for absent campaigns as well, so the view also learns of a campaign that has
        // ended.
        _view->SetPartnerStatus(section, hasCampaign);
    }
    _view->SetProducts(pages);
}

// Filters without reordering, because the grid relies on the order of the products. The minimum
// amount removes nothing here: it travels with the page, and each cell compares its own product
// with it.
StoreContentModel StoreController::PageOf(EStoreSection section, const ProductsData::Products& products) const {
    StoreContentModel page{section, {}, _storeData->MinimumAmountForFilter()};
    std::ranges::copy_if(products, std::back_inserter(page.Products), BelongsInStore);
    return page;
}

// The reset comes last, so whatever BaseController::Hide reads from StoreData, such as the Source
// behind TrackingName, still belongs to this visit.
void StoreController::Hide() {
    BaseController::Hide();
    _storeData->Reset();
}

void StoreController::OnMessageReceive(const std::string& message) {
    if (message != "openBuyCoins") return;
    // Set before the store opens, because TrackVisit reports it as soon as the view is shown.
    _storeData->Source = "alt_paket";
    Context->OpenOrClose<IStoreController>();
}

// --- purchases

void StoreController::OnBuyItemButtonClicked(const std::shared_ptr<ProductItem>& item) {
    if (IsBusy()) return;
    _tracker.TrackClick(*item);
    Log(engine::Format(
        "OnBuyItemButtonClicked; Current; Chip: {0}, ProductItem; id: {1}, PurchaseType: {2}, amount: {3}, price: {4}",
        _userModel->Chips, item->ProductId, engine::EnumName(_productsData->Find(item->ProductId).Type), item->Amount(),
        item->Price()));
    // The success callback holds its own reference to the item, which keeps the product alive
    // until the answer comes, even if the pages are rebuilt meanwhile.
    _purchase.Start(
        item, [this, item](AnalyticsEvent sold) { OnPurchaseSucceeded(item, std::move(sold)); },
        [this](const Error& error) { OnPurchaseFailed(error); });
}

// The tracker goes first: it looks at whether the loyalty screen is open and reads Source, and the
// closings below change both.
void StoreController::OnPurchaseSucceeded(const std::shared_ptr<ProductItem>& item, AnalyticsEvent sold) {
    Log("OnPurchaseSucceeded: Purchase Complete");
    _tracker.PreparePostPurchaseEvent(*item, std::move(sold));
    Context->Close<IStoreController>();
    if (Context->IsOpen<ILoyaltyMainController>()) Context->Close<ILoyaltyMainController>();
    _audioController->PlaySfx(AudioClipType::InAppPurchase);
    // Compares ids rather than pointers, so a product list rebuilt during the purchase still
    // matches. Buying diamonds leaves the last sold chip package as it was.
    const auto isBought = [&](const auto& chips) { return chips->ProductId == item->ProductId; };
    if (std::ranges::any_of(_productsData->Chips(), isBought)) _productsData->LastSoldChipInStore = item;
}

void StoreController::OnPurchaseFailed(const Error& error) {
    Log(engine::Format("OnPurchaseFailed; Error: type: {0}, message: {1}", engine::EnumName(error.Type),
                       error.ForLog()));
    _tracker.DropPostPurchaseEvent();
}

// --- coupons

void StoreController::OnPartnerCodeSubmitted(EStoreSection section, const std::string& code) {
    const auto page = std::ranges::find(PartnerPages, section, &std::pair<EStoreSection, PartnerType>::first);
    // Both exits come before the hold is taken. A section without a partner would get no answer,
    // and the hold would stay until the store unloads.
    if (IsBusy() || page == std::end(PartnerPages)) return;
    SetActiveLoadingController(true);
    _partnerService->VerifyCode(page->second, code);
}

void StoreController::OnPartnerCodeSuccess(PartnerType type) {
    Log("OnPartnerCodeSuccess: " + engine::EnumName(type) + " Code Success");
    SetActiveLoadingController(false);
    Context->Close<IStoreController>();
    _audioController->PlaySfx(AudioClipType::InAppPurchase);
    // Unlike a purchase, a coupon can be tracked after closing, since TrackCoupon reads only the
    // user model and the partner's name.
    _tracker.TrackCoupon(engine::EnumName(type));
}

// The store stays open, and the popup shows the service's own message instead of a localized one.
void StoreController::OnPartnerCodeFailure(PartnerType type, const Error& error) {
    Log(engine::Format("OnPartnerCodeFailure:{0} : Error: type: {1}, message: {2}", engine::EnumName(type),
                       engine::EnumName(error.Type), error.ErrorMessage()));
    SetActiveLoadingController(false);
    ShowAlertPopup(error.ErrorMessage());
}

// --- the offer wall

void StoreController::OnStoreTabChanged(EStoreSection section) {
    // Sections without an offer wall map to None and send no event.
    if (const auto placement = EStoreExtension::GetPlacementType(section); placement != PlacementType::None)
        _tapJoyService->TrackHandler().TrackSeenEvent(placement);
}

void StoreController::OnTapJoyButtonClicked(PlacementType placement) {
    if (IsBusy()) return;
    Log("[OnTapJoyButtonClicked]: button is clicked: PlacementType: " + engine::EnumName(placement));
    _tapJoyService->TrackHandler().TrackClickedEvent(placement);
    _offerWall.Open(
        {.Placement = placement, .OnNotShown = [this] { ShowAlertPopup(Util::Localized("dirar_generic_error")); }});
}

// --- messages

void StoreController::ShowAlertPopup(const std::string& message, bool check) const {
    const auto button = Messages::ClosingButton(check ? PopupButtonType::Check : PopupButtonType::Close);
    BasicPopupModel::Builder popup;
    popup.SetMessage(message).WithBackground().WithOnTop().WithUniqueId("store_alert");
    if (check) popup.SetRightButton(button);
    else popup.SetLeftButton(button);
    _basicPopupManager->CreateBasicPopup(popup.Build());
}

void StoreController::SetActiveLoadingController(bool active) {
    // The hold doubles as the busy flag that IsBusy reads. Clearing it when none is held does
    // nothing.
    _answerHold = active ? _loadingController->Hold() : nullptr;
}

// The text is passed as an argument rather than joined to the format, so braces inside an error
// message are not part of the format string.
void StoreController::Log(const std::string& text) { Logger::Info("StoreController.{0}", text); }

}    // namespace Tessaro
