#pragma once
#include <string>
#include <vector>

#include "shell/locator/IServiceLocator.h"
#include "store/campaigns/ICampaignManager.h"

namespace Tessaro {

class CampaignManager : public ICampaignManager, public IDisposable, public IClearable {
public:
    explicit CampaignManager(IServiceLocator& locator);

    void AddCampaign(std::shared_ptr<ICampaignController> controller) override;
    void RegisterTimerAndPrepareCampaigns(std::function<void(std::int64_t)> onTick,
                                          std::function<void()> onFinish) override;
    void UnregisterTimerAndDisposeCampaigns() override;
    void ShowCampaignFromButton() override;
    void CloseCurrentCampaignController() override;
    void ClearCurrentCampaign() override;

    void Clear() override;
    void Dispose() override;

private:
    void OnChipOfferAvailable();
    void OnChipOfferUnavailable();
    bool ShowCheapestOnce();
    template <class Kind> void ShowCampaign();
    template <class Kind> void KeepOnButton();
    void ConnectCountdown();
    void OnItemPurchased(const std::string& productId);
    void OnCatalogue();

    IServiceLocator& _locator;
    std::vector<std::shared_ptr<ICampaignController>> _controllers;
    std::shared_ptr<ICampaignController> _currentCampaign;
    bool _isFirstRunForAuto = true, _isSubPackageShown = false;    // until the next login
    bool _isCheapestShown = false;                                 // for as long as the program runs
    std::function<void(std::int64_t)> _onTick;
    std::function<void()> _onFinish;
    engine::Subscriptions _countdown;
    engine::Subscription _onChipOfferAvailable, _onChipOfferUnavailable;    // only while the home screen is up
    engine::Subscription _onContextChanged, _onItemPurchased, _onCatalogue;
};

}    // namespace Tessaro
