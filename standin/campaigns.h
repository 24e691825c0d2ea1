/*
 * Fills the campaign manager's place with overrides that do nothing, so the callbacks handed to
 * RegisterTimerAndPrepareCampaigns are dropped and never called.
 */
#pragma once
#include "store/campaigns/ICampaignManager.h"

namespace standin {

// Never has an offer.
struct NoCampaigns : Tessaro::ICampaignManager {
    void AddCampaign(std::shared_ptr<Tessaro::ICampaignController>) override {}
    void RegisterTimerAndPrepareCampaigns(std::function<void(std::int64_t)>, std::function<void()>) override {}
    void UnregisterTimerAndDisposeCampaigns() override {}
    void ShowCampaignFromButton() override {}
    void CloseCurrentCampaignController() override {}
    void ClearCurrentCampaign() override {}
};

}    // namespace standin
