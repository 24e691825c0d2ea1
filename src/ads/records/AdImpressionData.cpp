/*
 * Converts the SDK's impression and revenue reports between JSON and records. AdImpressionData
 * unpacks the outer object, then passes the two strings inside it to the CreateFromJSON and
 * CreateFromJson methods.
 */
#include "ads/records/AdImpressionData.h"

#include "ads/records/SdkJson.h"
#include "core_runtime/json/Json.h"

namespace Vantor::Ads::Engine {

std::optional<AdImpressionDetails> AdImpressionDetails::CreateFromJSON(const std::optional<std::string>& json) {
    return ReadSdkJson<AdImpressionDetails>(json);
}

std::string AdImpressionDetails::ToString() const { return engine::WriteJson(*this); }

void AdImpressionDetails::Describe(engine::JsonFields& fields) {
    fields("impressionId", impressionId);
    fields("slotName", slotName);
    fields("slotType", slotType);
    fields("creativeType", creativeType);
    fields("lineItemId", lineItemId);
    fields("creativeId", creativeId);
    fields("providerId", providerId);
    fields("network", network);
    fields("attemptDate", attemptDate);
    fields("adGroupId", adGroupId);
}

std::optional<AdRevenueDetails> AdRevenueDetails::CreateFromJson(const std::optional<std::string>& json) {
    return ReadSdkJson<AdRevenueDetails>(json);
}

// Lists the fields by hand instead of using Describe, so a new field has to be added in both
// places.
std::string AdRevenueDetails::ToString() const {
    return Core::JsonUtil::Json::Serialize(engine::ValueMap{{"revenue", revenue}, {"currencyType", currencyType}});
}

void AdRevenueDetails::Describe(engine::JsonFields& fields) {
    fields("revenue", revenue);
    fields("currencyType", currencyType);
}

AdImpressionData::AdImpressionData(const std::string& data) {
    const auto members = Core::JsonUtil::Json::Deserialize(data).Map();
    if (!members) return;
    // Has is asked first because the result of Find is dereferenced at once.
    const std::string* impression =
        members->Has(ImpressionDetailsKey) ? members->Find(ImpressionDetailsKey)->Text() : nullptr;
    const std::string* revenue = members->Has(RevenueDetailsKey) ? members->Find(RevenueDetailsKey)->Text() : nullptr;
    // Both strings are needed: a report with impressionDetails but no revenueDetails leaves both
    // records empty, as does text that is not a JSON object.
    if (!impression || !revenue) return;
    _impressionDetails = AdImpressionDetails::CreateFromJSON(*impression);
    _revenueDetails = AdRevenueDetails::CreateFromJson(*revenue);
}

}    // namespace Vantor::Ads::Engine
