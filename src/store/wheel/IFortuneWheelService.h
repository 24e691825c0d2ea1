#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/async/task.h"
#include "engine/base/event.h"
#include "shell/utils/TaskResult.h"
#include "store/models/FortuneWheelUserData.h"
#include "store/models/Wheel.h"

namespace Tessaro {

// The bought spin, or why there is none to show. A paid one may be missing when the backend can't be asked: it shows up
// in the player's state later.
struct WheelPurchase : TaskResult<ClaimableWheel> {
    using TaskResult::TaskResult;
    bool IsPaid = false;
    bool HasWheelChanged = false;    // so nothing was paid
};

// Which wheels the player may spin; buys spins and claims their prizes.
struct IFortuneWheelService {
    virtual ~IFortuneWheelService() = default;
    engine::Event<> OnUserWheelDataUpdated;
    virtual int GetUserSegment(WheelType type) const = 0;
    virtual int GetUserJoinCount() const = 0;
    virtual engine::Task<bool> IsFreeWheelAvailable() = 0;
    virtual bool HasFreeSpin() const = 0;    // as far as is known; its video may still load
    virtual engine::Task<bool> IsSuperWheelAvailable() = 0;
    virtual engine::Task<TaskResult<std::shared_ptr<FortuneWheelUserData>>> GetFreshUserData() = 0;
    virtual std::int64_t SuperWheelRemainingTime() const = 0;                      // in seconds
    virtual std::vector<std::shared_ptr<Wheel>> GetAvailableWheels() const = 0;    // that can be bought now
    virtual engine::Task<bool> ClaimWheel(std::int64_t wheelId, bool isDouble) = 0;
    virtual std::vector<ClaimableWheel> GetClaimableWheels() const = 0;                // refused ones last
    virtual bool HasNewSpin() const = 0;                                               // to claim, and not refused yet
    virtual std::shared_ptr<Wheel> GetWheel(WheelType type, int segment) const = 0;    // may be null
    virtual std::string GetCampaignId() const = 0;
    virtual bool IsDoublePrized() const = 0;
    virtual bool IsAnyWheelAvailable() const = 0;    // to buy or to claim
    virtual int WheelPurchaseCount() const = 0;
    virtual engine::Task<WheelPurchase> PurchaseWheel(WheelType type, int segment, PriceType priceType) = 0;
};

}    // namespace Tessaro
