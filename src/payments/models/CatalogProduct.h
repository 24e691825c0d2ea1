#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/value.h"
#include "payments/models/BillingPeriod.h"

namespace Vantor::Payments::IAP {

// A row of the server's catalogue.
struct CatalogProduct {
    std::optional<std::string> ProductCode = {}, Name = {};
    engine::Decimal UsdAmount = 0;
    int GameSkuId = 0;
    std::optional<std::string> ProductId = {};    // the id in the phone's store
    std::optional<std::string> Type = {};         // one of ProductTypeConstants
    std::optional<std::string> Category = {}, ImageUrl = {};
    int Priority = 0;
    std::optional<std::vector<std::string>> Tags = {};
    std::optional<engine::ValueMap> Metadata = {};
    std::map<std::string, std::int64_t> Adjustments = {};
    bool Subscription = false;
    std::optional<IAP::BillingPeriod> BillingPeriod = {};

    static CatalogProduct FromDictionary(const engine::ValueMap& map);    // throws for an unknown billing period
    engine::ValueMap AsDictionary() const;

    const std::optional<std::string>& Id() const { return ProductCode; }
    bool IsValid() const { return ProductCode && ProductId; }
    std::string ToString() const;
};

}    // namespace Vantor::Payments::IAP
