#pragma once
#include <optional>

#include "ads/game/IRewardedAdService.h"
#include "engine/motion/tween.h"
#include "shell/locator/IServiceLocator.h"
#include "store/models/FortuneWheelData.h"
#include "store/wheel/IFortuneWheelService.h"

namespace Tessaro {

struct IEventExecutor;
struct IOptimizationService;
struct IPeloraService;
class IPrefs;
struct ITimingManager;
struct ITrackService;
class PostPurchaseData;
struct ProductItem;
class ProductsData;
class QueueableEvent;
class UserModel;

// Holds the wheels and the player's state, and asks for the state again whenever a super wheel begins or ends. Wheels
// and spins that can't be shown, as with a slot out of range, are left out of its lists.
class FortuneWheelService : public IFortuneWheelService,
                            public IClearable,
                            public IAdRewardListener,
                            public engine::TaskOwner,
                            public std::enable_shared_from_this<FortuneWheelService> {
public:
    using UserDataResult = TaskResult<std::shared_ptr<FortuneWheelUserData>>;
    using PurchaseResult = TaskResult<ClaimableWheel>;

    explicit FortuneWheelService(IServiceLocator& locator);

    int GetUserSegment(WheelType type) const override;
    int GetUserJoinCount() const override { return _fortuneWheelUserData->JoinCount; }
    engine::Task<bool> IsFreeWheelAvailable() override;
    engine::Task<bool> IsSuperWheelAvailable() override;
    engine::Task<UserDataResult> GetFreshUserData() override;
    std::int64_t SuperWheelRemainingTime() const override;
    std::vector<std::shared_ptr<Wheel>> GetAvailableWheels() const override;
    engine::Task<bool> ClaimWheel(std::int64_t wheelId, bool isDouble) override;
    std::vector<ClaimableWheel> GetClaimableWheels() const override;
    std::shared_ptr<Wheel> GetWheel(WheelType type, int segment) const override;
    std::string GetCampaignId() const override;
    bool IsDoublePrized() const override { return _fortuneWheelUserData->IsPrizeDouble; }
    bool IsAnyWheelAvailable() const override;
    int WheelPurchaseCount() const override { return _fortuneWheelUserData->WheelPurchaseCount; }
    // Replaces a purchase that waits for its video, and is refused while another one is being paid.
    engine::Task<PurchaseResult> PurchaseWheel(WheelType type, int segment, PriceType priceType) override;

    void Clear() override;    // what is under way ends without an answer
    std::int64_t GetRewardValue() const override;

private:
    using Failure = std::shared_ptr<const Error>;    // null after a success

    engine::Task<Failure> OutcomeOf(std::shared_ptr<QueueableEvent> event);
    engine::Task<Failure> Execute(const std::shared_ptr<QueueableEvent>& event);
    const FortuneWheelData::Wheels& WheelsOf(WheelType type) const;
    const WheelSlotData* PrizeOf(const ClaimableWheel& spin) const;    // null when there is no such slot

    engine::Task<> Refresh();
    engine::Task<bool> EnsureFetched();
    void OnUserDataUpdated();
    engine::Task<> RefreshAndTell();
    void ApplyExperiment();

    void WatchAndEarn(int segment);
    void OnVideoStatusChanged(RewardedVideoPlace place, RewardedVideoResult result);
    engine::Task<> PayAtBackend(std::shared_ptr<QueueableEvent> request);
    void BuyInStore(int segment);
    engine::Task<> PayInStore(std::shared_ptr<ProductItem> product);
    void TrackStorePurchase(const ProductItem& product);
    void EndWheelCredit();
    engine::Task<PurchaseResult> FetchPaidSpin(int refreshes);
    void FailPurchase(std::string message, ErrorType type = ErrorType::Default);
    void CompletePurchase(PurchaseResult result);

    IServiceLocator& _serviceLocator;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<IEventExecutor> _eventExecutor;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<IRewardedAdService> _rewardedAdService;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    const std::shared_ptr<IPeloraService> _peloraService;
    const std::shared_ptr<FortuneWheelData> _fortuneWheelData;
    const std::shared_ptr<FortuneWheelUserData> _fortuneWheelUserData = std::make_shared<FortuneWheelUserData>();

    bool _isFetched = false;    // the state of the player who is signed in
    std::optional<engine::TaskSource<UserDataResult>> _userDataTcs;
    std::optional<engine::TaskSource<PurchaseResult>> _purchaseTcs;
    std::shared_ptr<QueueableEvent> _fortuneWheelPurchaseEvent;    // while it waits for the video
    engine::DelayedCall _updater;
    engine::Subscription _onVideoStatus, _onUserData, _onAssignments;
};

}    // namespace Tessaro
