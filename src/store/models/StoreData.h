#pragma once
#include <cstdint>
#include <string>

#include "shell/utils/EStoreSection.h"
#include "social/models/TournamentUserModel.h"
#include "store/models/ProductsData.h"

namespace Tessaro {

enum class StoreAbGroup { None = 0, New = 1, Old = 2 };

// How the store is to open. Whoever opens it says so here first.
class StoreData {
public:
    StoreAbGroup AbGroup = StoreAbGroup::None;
    // For analytics.
    std::string Source = "shop";
    std::string NotEnoughReason;    // with the source "not_enough"
    std::string Kingdom;            // if empty, the page below the store

    EStoreSection StoreSection() const { return _storeSection; }
    void SetStoreSection(EStoreSection section);
    void SetStoreSection(PaymentType paymentType);    // where that is sold
    std::int64_t MinimumAmountForFilter() const { return _minimumAmountForFilter; }
    void SetMinimumAmountForFilter(std::int64_t amount);    // smaller packages can't be chosen
    void Reset();                                           // back to the defaults for the next visit

private:
    EStoreSection _storeSection = EStoreSection::Chips;
    std::int64_t _minimumAmountForFilter = 0;
};

// A page of the store.
struct StoreContentModel {
    EStoreSection Section = EStoreSection::Chips;
    ProductsData::Products Products;    // none on a partner's page
    std::int64_t MinAmountFilter = 0;
};

enum class PartnerType { Dodov = 0, Vidozove = 1 };
const engine::EnumNames& NamesOf(PartnerType);

// Somebody whose coupons we take.
struct PartnerData {
    PartnerType Type = PartnerType::Dodov;
    std::string TargetUrl;    // takes the codes
};

}    // namespace Tessaro
