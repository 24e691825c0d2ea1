#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/base/event.h"

namespace Tessaro {

struct ICampaignController;

// Chooses the one offer that the home screen shows, and drives the button that opens it again.
struct ICampaignManager {
    virtual ~ICampaignManager() = default;
    engine::Event<bool> OnCampaignButtonStatusChanging;    // whether the button is there

    virtual void AddCampaign(std::shared_ptr<ICampaignController> controller) = 0;
    // The callbacks follow the countdown of the chosen campaign until UnregisterTimerAndDisposeCampaigns.
    virtual void RegisterTimerAndPrepareCampaigns(std::function<void(std::int64_t remainingSeconds)> onTick,
                                                  std::function<void()> onFinish) = 0;
    virtual void UnregisterTimerAndDisposeCampaigns() = 0;
    virtual void ShowCampaignFromButton() = 0;
    virtual void CloseCurrentCampaignController() = 0;
    virtual void ClearCurrentCampaign() = 0;
};

}    // namespace Tessaro
