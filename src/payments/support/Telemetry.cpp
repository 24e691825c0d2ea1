/*
 * Turns a count into one analytics event and hands it to the track service, if there is one.
 */
#include "payments/support/Telemetry.h"

#include "payments/support/Outcomes.h"
#include "tracking/model/TrackEventBuilder.h"
#include "tracking/model/TrackServiceBase.h"

namespace Vantor::Payments::IAP::Impl {

void Telemetry::Send(const CountArea& area, const Count& count) const {
    if (!_trackService) return;
    Orvik::Services::Track::TrackEventBuilder event(area.EventName, "1.0.0");
    event.Datum("counter", "inAppPurchase").Datum("kingdom", area.Kingdom).Datum("phylum", count.Phylum);
    event.Datum("class", count.Class).Datum("family", count.Family).Datum("genus", count.Genus);
    event.Datum("milestone", count.Milestone);
    // Value is 1 unless the caller sets it, so leaving the datum out takes an explicit nullopt.
    if (count.Value) event.Datum("value", *count.Value);
    // A failure is dealt with here, as Send returns nothing that a caller could check.
    engine::ReportIfFails(_trackService->LogEvent(event.Build()));
}

std::optional<std::string> Telemetry::CurrentPlayerId() const {
    return _trackService ? _trackService->CurrentPlayerId() : std::nullopt;
}

}    // namespace Vantor::Payments::IAP::Impl
