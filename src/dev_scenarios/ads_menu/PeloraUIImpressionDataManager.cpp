/*
 * Fills a form with the last tracked impression whenever its panel is enabled. OnEnabled() asks
 * the manager for the details of a banner or a full-screen ad, as the shared isBanner flag says,
 * and ShowRevenue() looks up the matching revenue in the preferences by the impression's id. The
 * menu sets that flag when it opens an ad's panel, so the form follows the format opened last.
 */
#include "dev_scenarios/ads_menu/PeloraUIImpressionDataManager.h"

#include "core_runtime/json/Json.h"
#include "dev_scenarios/ads_menu/Commons.h"
#include "engine/base/number_text.h"
#include "engine/storage/preferences.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUIImpressionDataManager::Describe(engine::Fields& fields) {
    // Optional because the form works without it; OnClose() checks for null.
    fields.Link("versionPanel", versionPanel, engine::Need::Optional);
    fields.Link("impressionIdInputField", impressionIdInputField);
    fields.Link("slotNameInputField", slotNameInputField);
    fields.Link("slotTypeInputField", slotTypeInputField);
    fields.Link("creativeTypeInputField", creativeTypeInputField);
    fields.Link("lineItemInputField", lineItemInputField);
    fields.Link("creativeIdInputField", creativeIdInputField);
    fields.Link("providerIdInputField", providerIdInputField);
    fields.Link("networkInputField", networkInputField);
    fields.Link("attemptDateInputField", attemptDateInputField);
    fields.Link("adGroupIdInputField", adGroupIdInputField);
    fields.Link("revenueInputField", revenueInputField);
    fields.Link("currencyTypeInputField", currencyTypeInputField);
    fields.Operation("OnClose", this, &PeloraUIImpressionDataManager::OnClose);
}

void PeloraUIImpressionDataManager::OnEnabled() {
    std::optional<AdImpressionDetails> last;
    if (const auto manager = PeloraManager::Instance())
        last = isBanner ? manager->GetLastBannerImpressionDetails() : manager->GetLastFullScreenImpressionDetails();
    // With no manager or no impression yet, default details are written, so the detail fields
    // don't keep the texts of an earlier opening.
    const AdImpressionDetails details = last.value_or(AdImpressionDetails());
    impressionIdInputField->SetText(details.impressionId);
    slotNameInputField->SetText(details.slotName);
    slotTypeInputField->SetText(details.slotType);
    creativeTypeInputField->SetText(details.creativeType);
    lineItemInputField->SetText(details.lineItemId);
    creativeIdInputField->SetText(details.creativeId);
    providerIdInputField->SetText(details.providerId);
    networkInputField->SetText(details.network);
    attemptDateInputField->SetText(details.attemptDate);
    adGroupIdInputField->SetText(details.adGroupId);
    if (last) return ShowRevenue(details.impressionId);
    revenueInputField->SetText("");
    currencyTypeInputField->SetText("");
}

void PeloraUIImpressionDataManager::ShowRevenue(const std::string& impressionId) {
    // Must follow the same flag as the choice in OnEnabled(), or the id would be looked up among
    // impressions of the other kind.
    const char* key = isBanner ? Commons::BannerRevenueDataKey : Commons::FullScreenRevenueDataKey;
    // The JSON is nested as text: the stored object maps an impression id to a string, which is
    // itself the JSON of the revenue. Hence the two parses, first for the map, then for the
    // record. An id that isn't there, or an entry that isn't text, gives nullopt.
    const auto stored = Core::JsonUtil::Json::Deserialize(engine::preferences.GetText(key)).Map();
    const engine::Value* record = stored ? stored->Find(impressionId) : nullptr;
    const auto revenue = record && record->Text() ? AdRevenueDetails::CreateFromJson(*record->Text()) : std::nullopt;
    if (!revenue) return;
    revenueInputField->SetText(engine::NumberText(revenue->revenue, "E6"));
    currencyTypeInputField->SetText(revenue->currencyType);
}

void PeloraUIImpressionDataManager::OnClose() {
    // Brings back the panel that the menu hides when it opens this one.
    if (versionPanel) versionPanel->SetActive(true);
    GetNode().SetActive(false);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
