#pragma once
#include <optional>

#include "payments/records/AdditionalPurchaseParams.h"
#include "payments/records/PurchaseRequest.h"
#include "payments/support/Outcomes.h"

namespace Vantor::Payments::IAP {

enum class SimulatorPurchaseStatus { Success, Failed, Cancelled, PurchaseWarning, PurchasePendingApproval, Unknown };

struct SimulatorPurchaseConfig {
    SimulatorPurchaseStatus Status = SimulatorPurchaseStatus::Success;
    bool DropMetadata = false;    // as if the record of the request were lost
    // If set, the purchase succeeds whatever Status says, marked as delayed.
    std::optional<engine::TimeSpan> DelayDuration = {};
};

// Decides what the simulation store's purchases do.
class ISimulatorStoreController {
public:
    virtual ~ISimulatorStoreController() = default;
    virtual engine::Task<SimulatorPurchaseConfig> OnPurchase(const PurchaseRequest& request,
                                                             const Impl::AdditionalPurchaseParams& params) = 0;
    virtual engine::Task<SimulatorPurchaseConfig> OnUnconsumed(const PurchaseRequest& request) = 0;
};

// Every purchase succeeds, and none is left from an earlier run.
class SimulatorStoreControllerDefault : public ISimulatorStoreController {
public:
    engine::Task<SimulatorPurchaseConfig> OnPurchase(const PurchaseRequest&,
                                                     const Impl::AdditionalPurchaseParams&) override {
        return Finished(SimulatorPurchaseConfig{.Status = SimulatorPurchaseStatus::Success});
    }
    engine::Task<SimulatorPurchaseConfig> OnUnconsumed(const PurchaseRequest&) override {
        return Finished(SimulatorPurchaseConfig{.Status = SimulatorPurchaseStatus::Unknown});
    }
};

}    // namespace Vantor::Payments::IAP
