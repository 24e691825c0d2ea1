/*
 * Lets several rewarded ads be created, loaded and shown independently, one per row. The text of a
 * row's label is its slot name: buttons act on the slot read from it, and RowOf compares it with
 * an event's ad to find the row to update. A row's buttons go from Create to Precache, then leave
 * only Dispose while loading; the load event opens Show, or Precache again after a failure. The
 * reward label is shared by all rows.
 */
#include "dev_scenarios/ads_menu/panels/PeloraUIRewardedMultipleAdSlotManager.h"

#include "engine/base/console.h"
#include "engine/base/text.h"

namespace Vantor::Ads::Engine::DebugMenu {

void AdSlotUI::Describe(engine::Fields& fields) {
    buttons.Describe(fields);
    fields.Link("adSlotLabel", adSlotLabel);
    fields.Link("brandedHud", brandedHud);
}

void AdSlotUI::SetCaptions(const char* precache, const char* show) const {
    // Each caption is the Text found among the button's children. Omitted arguments restore
    // "Precache" and "Show".
    buttons.precacheButton->GetNode().GetInChildren<engine::Text>()->SetText(precache);
    buttons.showButton->GetNode().GetInChildren<engine::Text>()->SetText(show);
}

void PeloraUIRewardedMultipleAdSlotManager::Describe(engine::Fields& fields) {
    // Links the list of rows and the shared label only; AdPanel::Describe is not called, as each
    // row links its own buttons.
    fields.Links("adSlots", adSlots);
    reward.Describe(fields);
}

void PeloraUIRewardedMultipleAdSlotManager::OnCreated() {
    reward.Reset();
    for (const engine::Ref<AdSlotUI>& row : adSlots) {
        row->buttons.EnableOnly(SlotButtons::Create);
        // The handlers capture a copy of the row's reference, since the loop variable is gone by
        // the time a button is pressed.
        OnClick(row->buttons.createButton, [this, row] { CreateRewardAd(*row); });
        OnClick(row->buttons.precacheButton, [this, row] { PrecacheRewardAd(*row); });
        OnClick(row->buttons.showButton, [this, row] { ShowRewardedAd(*row); });
        OnClick(row->buttons.disposeButton, [this, row] { DisposeRewardedAd(*row); });
    }
}

void PeloraUIRewardedMultipleAdSlotManager::SetSlotName(const std::string& slotName) {
    _slotName = slotName;
    const std::vector<std::string> slotNames = engine::Split(slotName, ",");
    // Stops at the shorter of the two lists. With two rows, "a,b,c" labels them a and b and drops
    // c; with "a" the second row keeps its former label, and so its former slot.
    for (std::size_t i = 0; i < slotNames.size() && i < adSlots.size(); ++i)
        adSlots[i]->adSlotLabel->SetText(slotNames[i]);
}

// --- the buttons of a row

void PeloraUIRewardedMultipleAdSlotManager::CreateRewardAd(AdSlotUI& row) {
    // Clears away an ad still held under this slot name before a new one is made.
    Manager().DestroyRewardedAd(row.Slot());
    Manager().CreateRewardedAd(row.Slot());
    row.buttons.EnableOnly(SlotButtons::Precache);
}

void PeloraUIRewardedMultipleAdSlotManager::PrecacheRewardAd(AdSlotUI& row) {
    Manager().PrecacheRewardedAd(row.Slot());
    // Leaves Dispose as the only choice until HandleAdLoaded or HandleAdFailedToLoad sets the
    // buttons again.
    row.buttons.EnableOnly(SlotButtons::Dispose);
}

void PeloraUIRewardedMultipleAdSlotManager::ShowRewardedAd(AdSlotUI& row) {
    // _slotName holds the whole comma-separated list here, so all rows pass the same surface name,
    // while the slot is the row's own.
    Manager().ShowRewardedAd(row.Slot(), _slotName + ShowButtonSuffix);
    row.buttons.EnableOnly(SlotButtons::Dispose);
}

void PeloraUIRewardedMultipleAdSlotManager::DisposeRewardedAd(AdSlotUI& row) {
    Manager().DestroyRewardedAd(row.Slot());
    row.buttons.EnableOnly(SlotButtons::Create);
    row.SetCaptions();
    row.brandedHud->DismissBrandedHUD();
    // Resets the label for all rows, even if the last credit came from another one.
    reward.Reset();
}

// --- the manager's events

void PeloraUIRewardedMultipleAdSlotManager::Subscribe(PeloraManager& manager) {
    using Arguments = RewardedAdEventArgs;
    Listen(manager.OnRewardedAdLoaded, [this](AdObject& ad, const Arguments&) { HandleAdLoaded(RowOf(ad)); });
    Listen(manager.OnRewardedAdFailedToLoad, [this](AdObject& ad) { HandleAdFailedToLoad(RowOf(ad)); });
    Listen(manager.OnRewardedAdDisplayed,
           [this](AdObject& ad, const Arguments& arguments) { OnAdDisplayed(RowOf(ad), arguments); });
    // IsOwn accepts any slot in this class, so these reports are not limited to the listed names.
    ReportOn(manager.OnRewardedAdClicked, "HandleAdClicked", "Ad clicked. At surface: '{0}'");
    ReportOn(manager.OnRewardedAdFailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display. At surface:'{0}'");
    ReportOn(manager.OnRewardedAdFailedMemoryThreshold, "HandleAdFailedMemoryThreshold",
             "Ad failed to display: low memory at '{1}' at surface '{0}' ");
    Listen(manager.OnRewardedAdDismissedWithResult, [this](AdObject&, const Arguments& arguments) {
        Report("HandleAdDismissed",
               arguments.DidReceiveCredit ? "Ad dismissed with credit." : "Ad dismissed without credit.");
    });
    // The returned text is not used: a credit's outcome goes to the log and the reward label but
    // not to the panel's report.
    Listen(manager.OnCreditValidationSuccess,
           [this](const CreditSuccessEventArgs& credit) { reward.ShowSuccess(credit, "NuvoUIRewardedManager"); });
    Listen(manager.OnCreditValidationFailure, [this](const CreditFailureEventArgs& credit) {
        reward.ShowFailure(credit, "NuvoUIRewardedManager HandleCreditValidationFailure()", "-");
    });
}

void PeloraUIRewardedMultipleAdSlotManager::HandleAdLoaded(AdSlotUI* row) {
    engine::console.Plain("NuvoUIRewardedManager: HandleAdLoaded");
    ShowReport("Ad loaded.");
    // An ad that belongs to no row is still logged and reported; only the row's update is left
    // out.
    if (!row) return;
    row->buttons.EnableOnly(SlotButtons::Show | SlotButtons::Dispose);
    row->SetCaptions("Precache", "Show (Loaded)");
    row->brandedHud->Show(Manager().GetRewardedAdBrandedHudIcon(row->Slot()));
}

void PeloraUIRewardedMultipleAdSlotManager::HandleAdFailedToLoad(AdSlotUI* row) {
    engine::console.Plain("NuvoUIRewardedManager: HandleAdFailedToLoad");
    ShowReport("Ad failed to load.");
    if (!row) return;
    // Precache is opened again so that the load can be retried without creating the ad anew.
    row->buttons.EnableOnly(SlotButtons::Precache | SlotButtons::Dispose);
    row->SetCaptions("Precache (Failed)");
}

void PeloraUIRewardedMultipleAdSlotManager::OnAdDisplayed(AdSlotUI* row, const RewardedAdEventArgs& arguments) {
    engine::console.Plain(
        engine::Format("NuvoUIRewardedManager: OnAdDisplayed at surface: '{0}'", arguments.SurfaceName));
    ShowReport(engine::Format("Ad displayed. At surface: '{0}'", arguments.SurfaceName));
    if (!row) return;
    row->buttons.EnableOnly(SlotButtons::Dispose);
    // Takes back "Show (Loaded)", since the loaded ad is now in use.
    row->SetCaptions();
}

// Returns the first row whose label equals the ad's slot name, so if two rows carry the same name,
// only the upper one follows the events.
AdSlotUI* PeloraUIRewardedMultipleAdSlotManager::RowOf(const AdObject& ad) const {
    for (const engine::Ref<AdSlotUI>& row : adSlots)
        if (row->Slot() == ad.SlotName()) return row.Get();
    return nullptr;
}

}    // namespace Vantor::Ads::Engine::DebugMenu
