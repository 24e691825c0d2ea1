/*
 * Holds what the store code hands over in public fields. A purchase doesn't end by itself:
 * PurchaseItem keeps both callbacks, and one of them has to be called from outside to finish it.
 */
#pragma once
#include "store/billing/IBillingService.h"
#include "store/partners/IPartnerService.h"

namespace fakes {

// Keeps the last purchase for the test to end.
struct Billing : Tessaro::IBillingService {
    int inventories = 0;
    bool isVerifying = false;
    std::shared_ptr<Tessaro::ProductItem> item;
    // Empty until the first PurchaseItem, and calling it then throws std::bad_function_call. The
    // same holds for `fail`.
    std::function<void(const Tessaro::BillingResult&)> succeed;
    std::function<void(Tessaro::BillingStatus)> fail;

    void PurchaseItem(const std::shared_ptr<Tessaro::ProductItem>& product,
                      std::function<void(const Tessaro::BillingResult&)> onSuccess,
                      std::function<void(Tessaro::BillingStatus)> onFailure) override {
        // A second purchase replaces the item and both callbacks, so the first can't be ended
        // through these fields any more.
        item = product;
        succeed = std::move(onSuccess);
        fail = std::move(onFailure);
    }
    bool IsSupported() const override { return true; }
    void InitializeInventory() override { ++inventories; }
    bool IsVerifying() const override { return isVerifying; }
};

struct Partners : Tessaro::IPartnerService {
    std::vector<Tessaro::PartnerData> list;

    void SetPartners(std::vector<Tessaro::PartnerData> partners) override { list = std::move(partners); }
    std::optional<Tessaro::PartnerData> GetPartner(Tessaro::PartnerType type) const override {
        // With two partners of one type the first in the list wins.
        for (const auto& partner : list)
            if (partner.Type == type) return partner;
        return std::nullopt;
    }
    void VerifyCode(Tessaro::PartnerType, const std::string&) override {}
};

}    // namespace fakes
