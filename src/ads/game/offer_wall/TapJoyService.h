#pragma once
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>

#include "ads/game/offer_wall/TapJoySdk.h"
#include "ads/game/offer_wall/TapJoyTrackHandler.h"
#include "store/models/ProductsData.h"

namespace Tessaro {

struct IOptimizationService;
struct IRequestService;

// Asks the backend which offer walls are open, puts them into the store's lists, shows them and has their rewards
// credited one after another. On a device without the SDK the walls stay closed and there is no promotion.
class TapJoyService : public ITapJoyService, public IClearable, public std::enable_shared_from_this<TapJoyService> {
public:
    explicit TapJoyService(IServiceLocator& locator);

    bool IsConnected() const override;    // as the player signed in now
    bool IsTapJoyObjectInitialized() const override { return _isObjectInitialized; }
    void SetIsTapJoyObjectInitialized(bool value) override { _isObjectInitialized = value; }
    bool IsChipOfferActive() const override { return _activePlacements.contains(PlacementType::ChipsOfferWall); }
    bool IsDiamondOfferActive() const override { return _activePlacements.contains(PlacementType::DiamondOfferWall); }
    ITapJoyTrackHandler& TrackHandler() override { return _trackHandler; }
    TapjoyPromoCurrencyType PromoCurrencyType() const override { return _promoCurrencyType; }
    int Multiplier() const override { return TapJoySdk::IsPresent() ? _multiplier : 0; }
    bool HasPromoOpenedInThisLoginSession() const override { return _hasPromoOpened; }
    void SetHasPromoOpenedInThisLoginSession(bool value) override { _hasPromoOpened = value; }

    void Connect() override;
    void OnTapJoyObjectCreated() override;
    void ShowContent(PlacementType placementType, ContentShown onContentShown,
                     ContentDismissed onContentDismissed) override;
    void WithdrawContent() override { _awaitedPlacement.clear(); }
    void AddRewards(std::int64_t totalChip, std::int64_t totalDiamond) override;
    void SetOpenStatus(bool isChipOpen, bool isDiamondOpen) override;
    void Reset() override;
    void Clear() override;
    void Dispose() override;

private:
    struct Reward {
        PostPurchaseData::PurchaseCurrency Currency;
        std::int64_t Amount;
        std::int64_t ChipsBefore;    // the player's, when the backend was asked
    };

    void CheckStatus();
    void FetchUntoldReward();
    void SetActive(PlacementType placementType, bool isOpen);
    void ListOffers();    // adds the open walls to the store's products
    void OnAssignmentReady();
    void StartRewarding();

    void OnConnectSuccess();
    void OnConnectFailure();
    void ReportShown(bool shown, int statusCode) const;
    void ReportDismissed() const;

    IServiceLocator& _locator;
    const std::shared_ptr<IVantorPackageProvider> _packageProvider;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    TapJoyTrackHandler _trackHandler;

    TapjoyPromoCurrencyType _promoCurrencyType = TapjoyPromoCurrencyType::Chip;
    int _multiplier = 0;
    bool _hasPromoOpened = false;

    std::int64_t _lastSendTime = 0;    // of the status request, in Unix seconds
    std::int64_t _chipsAtRequest = 0;
    std::set<PlacementType> _activePlacements;
    std::deque<Reward> _rewards;

    bool _isObjectInitialized = false, _hasConnectionFailed = false;
    std::optional<TapJoySdk> _sdk;
    std::string _sentUserId;
    std::optional<std::string> _acceptedUserId;
    std::map<PlacementType, TapJoySdk::Placement> _placements;
    std::string _awaitedPlacement;    // whose content has been asked for
    ContentShown _onContentShown;
    ContentDismissed _onContentDismissed;
    engine::Subscription _onStatusAnswer;
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
