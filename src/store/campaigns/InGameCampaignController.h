#pragma once
#include "shell/screens/BaseController.h"
#include "shell/screens/IPartOfScreen.h"
#include "store/StoreScreens.h"
#include "store/billing/ProductPurchase.h"
#include "store/campaigns/ICampaignView.h"
#include "store/models/CampaignModels.h"

namespace Tessaro {

class ActiveGameModel;
struct IBillingService;
struct ITimerManager;
struct ITrackService;
class UserModel;

// Offers one of the store's packages, for two minutes, to a player whose chips hardly pay for another game.
class InGameCampaignController : public BaseController,
                                 public IInGameCampaignController,
                                 public IInGameCampaignListener,
                                 public IPartOfScreen {
public:
    InGameCampaignController(IServiceLocator& locator, IContext* context);

    // The store's smallest package with at least that many chips, else its smallest of all; null if it sells none.
    static std::shared_ptr<ProductItem> GetProduct(ProductsData::Products packages, std::int64_t neededChips);

    bool IsPreconditionsSatisfied() const override;    // chooses the product
    bool ComesUnasked() const override { return true; }
    void Hide() override;
    void Dispose() override;

    void OnPurchaseButtonClicked() override;
    void OnExpandClicked() override;
    void OnCollapseClicked() override { Track("click", "close"); }
    bool ClosePanel() override { return _offerView && _offerView->Collapse(true); }

private:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

    void OnPurchaseSucceeded(AnalyticsEvent sold);
    void Track(const char* counter, const char* family) const;

    const std::shared_ptr<InGameCampaignModel> _model;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ITimerManager> _timerManager;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<IBillingService> _billingService;
    engine::Ref<IInGameCampaignView> _offerView;
    ProductPurchase _purchase;
};

}    // namespace Tessaro
