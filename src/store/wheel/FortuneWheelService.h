#pragma once
#include <optional>
#include <set>

#include "ads/game/IRewardedAdService.h"
#include "store/wheel/FreeSpinPayment.h"
#include "store/wheel/IFortuneWheelService.h"
#include "store/wheel/KnownWheels.h"
#include "store/wheel/SuperWheelPayment.h"

namespace Tessaro {

struct IBillingService;

// Says which wheels are on offer, sells spins and claims their prizes. Wheels and spins that can't be shown, as with a
// slot out of range, are left out of its lists, and so are wheels without a price.
class FortuneWheelService : public IFortuneWheelService,
                            public IClearable,
                            public IAdRewardListener,
                            public engine::TaskOwner,
                            public std::enable_shared_from_this<FortuneWheelService> {
public:
    explicit FortuneWheelService(IServiceLocator& locator);

    int GetUserSegment(WheelType type) const override;
    int GetUserJoinCount() const override { return _known.Player().JoinCount; }
    engine::Task<bool> IsFreeWheelAvailable() override;
    bool HasFreeSpin() const override { return _known.Player().AdData.has_value(); }
    engine::Task<bool> IsSuperWheelAvailable() override;
    engine::Task<KnownWheels::Answer> GetFreshUserData() override { return _known.Ask(); }
    std::int64_t SuperWheelRemainingTime() const override;
    std::vector<std::shared_ptr<Wheel>> GetAvailableWheels() const override;
    engine::Task<bool> ClaimWheel(std::int64_t wheelId, bool isDouble) override;
    std::vector<ClaimableWheel> GetClaimableWheels() const override;
    bool HasNewSpin() const override;
    std::shared_ptr<Wheel> GetWheel(WheelType type, int segment) const override;
    std::string GetCampaignId() const override;
    bool IsDoublePrized() const override { return _known.Player().IsPrizeDouble; }
    bool IsAnyWheelAvailable() const override;
    int WheelPurchaseCount() const override { return _known.Player().WheelPurchaseCount; }
    // Replaces a purchase that waits for its video, and is refused while another one is being paid. Before diamonds or
    // money are paid, or if the outcome of an earlier payment or claim is unknown, it asks the backend: if the wheel
    // has changed, or a paid spin turns up, which is returned, nothing is paid.
    engine::Task<WheelPurchase> PurchaseWheel(WheelType type, int segment, PriceType priceType) override;

    void Clear() override;    // what is under way ends without an answer
    std::int64_t GetRewardValue() const override;

private:
    const WheelSlotData* PrizeOf(const ClaimableWheel& spin) const;    // null when there is no such slot
    bool HasPrice(const Wheel& wheel) const;
    bool AreSuperWheelsOffered() const;
    bool IsStillThere(const Wheel& wheel) const;    // and offers the same as it did
    engine::Task<bool> EnsureKnown();
    void OnItemPurchased(const std::string& productId);
    void AskAnew();    // after a payment or claim; nothing at the login screen

    engine::Task<> Purchase(WheelType type, int segment, PriceType priceType);
    engine::Task<WheelPurchase> Buy(WheelType type, int segment, PriceType priceType);
    engine::Task<WheelPayment> Pay(WheelType type, int segment, PriceType priceType);
    engine::Task<std::optional<ClaimableWheel>> FindPaidSpin(engine::Task<KnownWheels::Answer> look, int looks);
    engine::Task<> FindLateSpin();

    IServiceLocator& _serviceLocator;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<IRewardedAdService> _rewardedAdService;
    const std::shared_ptr<IBillingService> _billing;

    KnownWheels _known;
    RepeatedClaims _claims;                  // of prizes
    std::set<std::int64_t> _refusedSpins;    // whose claim was refused in this sign-in
    FreeSpinPayment _freeSpin;
    SuperWheelPayment _superWheel;
    std::optional<engine::TaskSource<WheelPurchase>> _purchase;
    engine::Subscription _onKnown, _onItemPurchased, _onPaidLate;
};

}    // namespace Tessaro
