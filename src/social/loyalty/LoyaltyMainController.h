#pragma once
#include "analytics/game/ILocalTrackingService.h"
#include "engine/motion/tween.h"
#include "social/SocialScreens.h"
#include "social/loyalty/LoyaltyScreenController.h"

namespace Tessaro {

struct IStoreStock;
struct ITimingManager;
struct ITrackService;
class StoreData;

// The month's points, the prizes they lead to, and the player's card.
class LoyaltyMainController : public LoyaltyScreenController,
                              public ILoyaltyMainController,
                              public ILoyaltyMainListener,
                              public ITrackable,
                              public IAutoDisplayable {
public:
    LoyaltyMainController(IServiceLocator& locator, IContext* context);

    std::string TrackingName() const override { return "plus_club"; }
    int GetPriority() const override;
    bool ComesUnasked() const override { return _opensItself; }
    void AnnouncePoints() override;
    void OnBuyChipsButtonPressed() override;
    void OnInfoButtonPressed() override;
    void OnCloseButtonPressed() override { Context->Close<ILoyaltyMainController>(); }
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    void ShowMember() override;
    void ShowClub() override;
    void OnRequestDisplaySucceed() override;

private:
    void FillPoints();
    void FillPrizes();

    const std::shared_ptr<Tessaro::StoreData> _storeData;
    const std::shared_ptr<IStoreStock> _stock;
    const bool _hasStore;    // on this device
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    engine::Ref<ILoyaltyMainView> _mainView;
    bool _opensItself = false;    // to announce points; else the player has pressed for it
    engine::DelayedCall _delayedFill;
};

}    // namespace Tessaro
