#pragma once
#include <optional>
#include <string>

namespace engine {
class JsonFields;
}

namespace Vantor::Ads::Engine {

// One shown ad.
struct AdImpressionDetails {
    std::string impressionId, slotName, slotType, creativeType, lineItemId, creativeId, providerId, network,
        attemptDate, adGroupId;

    static std::optional<AdImpressionDetails> CreateFromJSON(const std::optional<std::string>& json);
    std::string ToString() const;    // as JSON
    void Describe(engine::JsonFields& fields);
};

// What the ad earned.
struct AdRevenueDetails {
    double revenue = 0;
    std::string currencyType;

    static std::optional<AdRevenueDetails> CreateFromJson(const std::optional<std::string>& json);
    std::string ToString() const;    // as JSON
    void Describe(engine::JsonFields& fields);
};

// The SDK's report of an impression and its revenue: a JSON object that holds the JSON of each as a string.
class AdImpressionData {
public:
    static constexpr const char *ImpressionDetailsKey = "impressionDetails", *RevenueDetailsKey = "revenueDetails";

    explicit AdImpressionData(const std::string& data);
    const std::optional<AdImpressionDetails>& GetAdImpressionDetails() const { return _impressionDetails; }
    const std::optional<AdRevenueDetails>& GetAdRevenueDetails() const { return _revenueDetails; }

private:
    std::optional<AdImpressionDetails> _impressionDetails;
    std::optional<AdRevenueDetails> _revenueDetails;
};

}    // namespace Vantor::Ads::Engine
