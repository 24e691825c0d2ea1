/*
 * Holds the shop's catalogue as the backend sends it: a response with one optional package for
 * each kind of offer, each package with its products, rules and campaign details. The Describe
 * methods tie JSON keys to the fields. Callers then read the products through Products(), or
 * through the response's shortcuts for chips and diamonds.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/json/json.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

struct Rules {
    std::int64_t Threshold = 0;
    void Describe(engine::JsonFields& fields) { fields("threshold", Threshold); }
};

struct CampaignDetails {
    int GroupId = 0;
    std::int64_t Countdown = 0;    // in seconds
    void Describe(engine::JsonFields& fields);
};

struct CampaignPackage {
    std::shared_ptr<ProductItem> Product;
    std::optional<CampaignDetails> Campaign;
    void Describe(engine::JsonFields& fields);
};

class ProductPackage {
public:
    std::optional<int> AbTestGroup;
    std::string PopupURL;
    std::optional<Tessaro::CampaignDetails> CampaignDetails;

    std::vector<std::shared_ptr<ProductItem>> Products() const;    // without the list's nulls
    // The first spelling wins if both came. The result refers to a field of this package, so it
    // must not outlive it.
    const std::optional<Tessaro::Rules>& Rules() const { return _rulesAfterBlank ? _rulesAfterBlank : _rules; }
    void Describe(engine::JsonFields& fields);

private:
    std::vector<std::shared_ptr<ProductItem>> _products;
    std::optional<Tessaro::Rules> _rulesAfterBlank, _rules;    // the backend spells the key in two ways
};

// The catalogue.
struct FetchProductsResponse {
    std::optional<ProductPackage> Default, AutoCampaign, ChipOffer, AlmostFree, Diamonds, Optimization, Wheel;

    // A package that came without products still counts, so false doesn't promise anything to
    // sell.
    bool IsEmpty() const {
        return !Default && !AutoCampaign && !ChipOffer && !AlmostFree && !Diamonds && !Optimization && !Wheel;
    }
    // A missing package is read as an empty one. The list is returned by value and so outlives the
    // temporary package.
    std::vector<std::shared_ptr<ProductItem>> ChipProducts() const {
        return Default.value_or(ProductPackage()).Products();
    }
    std::vector<std::shared_ptr<ProductItem>> DiamondProducts() const {
        return Diamonds.value_or(ProductPackage()).Products();
    }
    void Describe(engine::JsonFields& fields);
};

}    // namespace Tessaro
