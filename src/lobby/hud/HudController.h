#pragma once
#include "engine/motion/tween.h"
#include "lobby/hud/IHudController.h"
#include "lobby/hud/IHudView.h"
#include "shell/screens/BaseController.h"

namespace Tessaro {

struct DailyBonusData;
struct IFacebookService;
struct ILoyaltyMainController;
struct IOptimizationService;
struct IProfileService;
struct IRequestService;
struct LoyaltyUserModel;
class PostPurchaseData;
class StoreData;
class UserModel;

// The top bar, which stays above the home screen and the lobbies. In the menu it lets coins fly for new chips.
class HudController : public BaseController, public IHudController, public IHudListener, public IChipAnimationCauser {
public:
    HudController(IServiceLocator& locator, IContext* context, std::shared_ptr<ILoyaltyMainController> club);

    using BaseController::Show;
    engine::Task<> Show() override { return Show(nullptr); }
    void ScheduleChipGainAnimation(engine::Ref<engine::Text> text) override;

    void OnProfileButtonPressed() override;
    void OnStoreButtonPressed(EStoreSection section, StoreButtonType buttonType) override;
    void OnCoinPurchaseAnimationCompleted(std::int64_t amount) override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { _animationSequence = {}; }

private:
    void LetShopButtonPulse();
    void ListenToModels();
    void OnDailyBonusClaimed(std::int64_t amount);
    void LetCoinsFly(std::int64_t amount);
    std::int64_t UserId() const;
    std::string AvatarUrl() const;
    void RefreshStats();
    void ShowLoyalty();
    void CheckLogo();

    const std::shared_ptr<UserModel> _user;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<DailyBonusData> _dailyBonusData;
    const std::shared_ptr<IProfileService> _profileService;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<LoyaltyUserModel> _loyaltyUserModel;
    const std::shared_ptr<ILoyaltyMainController> _club;
    const std::shared_ptr<StoreData> _storeData;
    const bool _hasStore;    // on this device
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    engine::Ref<IHudView> _hudView;
    int _creditsInFlight = 0;
    engine::OwnedTween _animationSequence;
};

}    // namespace Tessaro
