#pragma once
#include <memory>
#include <set>
#include <string>

#include "store/models/ProductsData.h"
#include "web_api/events/BackendEvent.h"
#include "web_api/responses/FetchProductsResponse.h"

namespace Tessaro {

class ChipOfferCampaignModel;
struct IBillingService;
struct IOptimizationService;
struct ITimerManager;
class ScheduledCampaignModel;
class SubPackageCampaignModel;
class UserModel;

// Fetches the catalogue, hands each campaign its products, and has the phone's store asked for its prices. A campaign
// with unusable data is left out. It can be run again and again: what hasn't changed stays as it is, the offers'
// countdowns too.
class FetchProductsEvent : public BackendEvent<FetchProductsResponse> {
public:
    explicit FetchProductsEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const FetchProductsResponse& answer) override;

    bool IsAlmostFreeActive() const;
    void FillProducts(const FetchProductsResponse& answer);
    void FillSubPackageOffer(const ProductPackage& package);
    void FillChipOffer(const ProductPackage& package);
    void StartCampaign(const std::shared_ptr<ScheduledCampaignModel>& model, const ProductPackage& package);
    void KeepOffers() const;

    bool IsSold(const ProductsData::Products& products) const;

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<ITimerManager> _timerManager;
    const std::shared_ptr<IBillingService> _billingService;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    const std::shared_ptr<SubPackageCampaignModel> _subPackage;
    const std::shared_ptr<ChipOfferCampaignModel> _chipOffer;
    const std::shared_ptr<ScheduledCampaignModel> _autoCampaign, _cheapestCampaign;
    std::string _userId;            // whose offers were asked for
    std::set<std::string> _sold;    // bought since the request
    engine::Subscription _onItemPurchased;
};

}    // namespace Tessaro
