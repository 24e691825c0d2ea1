#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/base/event.h"

namespace Tessaro {

class CampaignModel;
class IContext;
struct ProductItem;

// The popup of one kind of campaign.
struct ICampaignController {
    virtual ~ICampaignController() = default;

    virtual int CampaignPriority() const = 0;
    virtual void OnPurchaseButtonPressed(const std::shared_ptr<ProductItem>& product) = 0;
    virtual void OnCloseButtonPressed() = 0;
    virtual CampaignModel& GetCampaignModel() const = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    [[nodiscard]] virtual engine::Subscriptions RegisterTickRemainingTime(std::function<void(std::int64_t)> onTick,
                                                                          std::function<void()> onFinish) = 0;
    virtual bool HasOffer() const = 0;    // it is active, and has enough products that can be sold
    virtual bool CanShow() const = 0;     // whether it may open by itself
    virtual bool BelongsTo(const IContext& context) const = 0;
    virtual void Dispose() = 0;
};

}    // namespace Tessaro
