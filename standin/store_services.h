/*
 * Stands in for the shop and the partner service without doing anything: purchases fail at once,
 * and partners and codes that are handed over are dropped.
 */
#pragma once
#include "store/billing/IBillingService.h"
#include "store/partners/IPartnerService.h"

namespace standin {

// Sells nothing.
struct Billing : Tessaro::IBillingService {
    void PurchaseItem(const std::shared_ptr<Tessaro::ProductItem>&, std::function<void(const Tessaro::BillingResult&)>,
                      std::function<void(Tessaro::BillingStatus)> onFailure) override {
        // Called before PurchaseItem returns; the success callback is never called.
        onFailure(Tessaro::BillingStatus::NotInitialized);
    }
    void InitializeInventory() override {}
};

struct Partners : Tessaro::IPartnerService {
    void SetPartners(std::vector<Tessaro::PartnerData>) override {}
    std::optional<Tessaro::PartnerData> GetPartner(Tessaro::PartnerType) const override { return {}; }
    void VerifyCode(Tessaro::PartnerType, const std::string&) override {}
};

}    // namespace standin
