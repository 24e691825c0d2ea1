/*
 * Declares the controller that joins the store's view, product data, purchases, coupon checks and
 * analytics. The context calls the lifecycle overrides, and the view reports user actions through
 * the listener methods. Two things block new actions: the hold taken for a code check and a
 * running purchase.
 */
#pragma once
#include <memory>
#include <string>

#include "ads/game/OfferWallOpener.h"
#include "analytics/game/ILocalTrackingService.h"
#include "shell/screens/BaseController.h"
#include "store/StoreScreens.h"
#include "store/billing/ProductPurchase.h"
#include "store/screen/IStoreView.h"
#include "store/screen/StoreTracker.h"

namespace Tessaro {

// Declarations are enough here, because these types appear only behind shared pointers and
// references. The source file includes what it calls.
class Error;
struct IAudioController;
struct IBasicPopupManager;
struct IPartnerService;
struct IStoreStock;

// The store: a whole screen in the menu, a narrow panel at the table. Whoever opens it fills StoreData first.
class StoreController : public BaseController,
                        public IStoreController,
                        public IStoreListener,
                        public ITrackable,
                        public IBackButtonClickable {
public:
    StoreController(IServiceLocator& locator, IContext* context);

    void Hide() override;
    bool IsPreconditionsSatisfied() const override;

    void OnBackButtonPressed() override { Context->Close<IStoreController>(); }
    void OnPartnerCodeSubmitted(EStoreSection section, const std::string& code) override;
    void OnBuyItemButtonClicked(const std::shared_ptr<ProductItem>& item) override;
    void OnTapJoyButtonClicked(PlacementType placement) override;
    void OnStoreTabChanged(EStoreSection section) override;

    // Read from StoreData at each call, so the name follows whoever opened the store and changes
    // once Hide has reset the data.
    std::string TrackingName() const override { return _storeData->Source; }
    void OnAndroidBack() override { OnBackButtonPressed(); }

private:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    void OnViewShown() override;
    void ShowPages();    // called again when prices or offer walls change while the store is open
    // Takes the products by reference and copies the shared pointers that pass the filter, so a
    // page stays valid when the product list changes.
    StoreContentModel PageOf(EStoreSection section, const ProductsData::Products& products) const;

    void OnMessageReceive(const std::string& message);
    void OnPurchaseSucceeded(const std::shared_ptr<ProductItem>& item, AnalyticsEvent sold);
    void OnPurchaseFailed(const Error& error);
    void OnPartnerCodeSuccess(PartnerType type);
    void OnPartnerCodeFailure(PartnerType type, const Error& error);

    void ShowAlertPopup(const std::string& message, bool check = false) const;
    void SetActiveLoadingController(bool active);
    // Covers both kinds of waiting, so a code cannot be sent during a purchase, nor a purchase
    // begun during a code check.
    bool IsBusy() const { return _answerHold || _purchase.IsRunning(); }
    static void Log(const std::string& text);

    const std::shared_ptr<ProductsData> _productsData;
    // The same object that StoreTracker reads, so a reset here is seen there at once.
    const std::shared_ptr<StoreData> _storeData;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<IAudioController> _audioController;
    const std::shared_ptr<IPartnerService> _partnerService;
    const std::shared_ptr<ITapJoyService> _tapJoyService;
    const std::shared_ptr<IStoreStock> _stock;
    // Filled by LoadView. ShowPages and OnViewShown use it unchecked and must not run earlier.
    engine::Ref<IStoreView> _view;
    LoadingHold _answerHold;    // while it waits for the check of a code
    ProductPurchase _purchase;
    StoreTracker _tracker;
    OfferWallOpener _offerWall;
    // Declared last, so it is destroyed first, and no message reaches a controller whose other
    // members are already gone.
    engine::Subscription _onMessageReceive;
};

}    // namespace Tessaro
