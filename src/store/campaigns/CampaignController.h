#pragma once
#include <string>

#include "shell/screens/DisposableBaseController.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "shell/screens/ViewName.h"
#include "store/billing/ProductPurchase.h"
#include "store/campaigns/ICampaignView.h"
#include "store/models/CampaignModels.h"

namespace Tessaro {

struct IOptimizationService;
struct ITimerManager;
struct ITrackService;
class SettingsModel;
class UserModel;

// What the home screen's campaign popups have in common: the wait for their turn, the countdown, the purchase and the
// analytics. The campaign manager owns them, not the context.
class CampaignController : public DisposableBaseController,
                           public ICampaignController,
                           public IAutoDisplayable,
                           public IBackButtonClickable {
public:
    using BaseController::Show;
    void Show() override;
    void Hide() override;
    void Dispose() override;

    int GetPriority() const override { return _kind.Priority; }
    bool ComesUnasked() const override { return !_model->Source; }    // the home screen's button sets it
    int CampaignPriority() const override { return _model->Priority(); }
    CampaignModel& GetCampaignModel() const override { return *_model; }
    bool BelongsTo(const IContext& context) const override { return Context.Get() == &context; }
    bool HasOffer() const override;
    engine::Subscriptions RegisterTickRemainingTime(std::function<void(std::int64_t)> onTick,
                                                    std::function<void()> onFinish) override;
    void OnPurchaseButtonPressed(const std::shared_ptr<ProductItem>& product) override;
    void OnCloseButtonPressed() override;
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    struct Kind {
        const char* Name;    // in the analytics
        int Priority;        // in the queue of popups
        std::size_t FewestProducts = 1;
        bool ClosesOnFailedPurchase = false;
    };

    CampaignController(IServiceLocator& locator, IContext* context, std::shared_ptr<CampaignModel> model, Kind kind);

    virtual const ProductsData::Products& Products() const = 0;
    virtual void ReadExperiment() {}
    virtual ViewName ChooseView() const = 0;
    virtual void FillView(ICampaignView&) {}    // for what only this kind of campaign shows

    bool IsInPopupExperiment() const;

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ITimerManager> _timerManager;
    const std::shared_ptr<IOptimizationService> _optimizationService;

private:
    engine::Task<> LoadView() override;
    void OnRequestDisplaySucceed() override;
    void OnViewLoaded() override;

    void ShowProducts();
    void OnPurchaseSucceeded(AnalyticsEvent sold);
    void OnPurchaseFailed(const Error& error);
    void Track(const char* counter, const std::string& productId, const char* family) const;
    std::string FirstProductId() const;
    std::string Name() const;

    const std::shared_ptr<CampaignModel> _model;
    const std::shared_ptr<TimedCampaignModel> _timedModel;    // _model, or null when it has no countdown
    const Kind _kind;
    const std::shared_ptr<SettingsModel> _settings;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    engine::Ref<ICampaignView> _campaignView;
    ProductsData::Products _shownProducts;
    ProductPurchase _purchase;
};

}    // namespace Tessaro
