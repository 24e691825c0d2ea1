/*
 * Describes an analytics event in two parts: a constant area that fixes its name and kingdom, and
 * a count filled in where something happens. Telemetry::Send joins them: Counts::Purchase with the
 * Phylum "ok" gives the event count.iap_purchase with the kingdom purchase and the value 1.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace Vantor::Orvik::Services::Track {
class TrackServiceBase;
}

namespace Vantor::Payments::IAP::Impl {

using Orvik::Services::Track::TrackServiceBase;

// Holds bare pointers and owns nothing, so the texts must live as long as the area; string
// literals do.
struct CountArea {
    const char *EventName, *Kingdom;
};

namespace Counts {
inline constexpr CountArea Initialize{"count.iap_initialize", "initialize"};
inline constexpr CountArea InitialCatalog{"count.iap_initial_catalog", "initial_catalog"};
inline constexpr CountArea CatalogCache{"count.iap_catalog_cache", "catalog_cache"};
inline constexpr CountArea GetProducts{"count.iap_get_products", "get_products"};
inline constexpr CountArea Purchase{"count.iap_purchase", "purchase"};
inline constexpr CountArea SaveTransaction{"count.iap_save_transaction", "save_transaction"};
inline constexpr CountArea FinishPurchase{"count.iap_finish_purchase", "finishPurchase"};
inline constexpr CountArea QuarnData{"count.iap_quarn_data", "quarn_data"};
inline constexpr CountArea NativePlugin{"count.iap_native_plugin_android", "native_plugin_android"};
inline constexpr CountArea SynchronizeRequests{"count.iap_synchronize_purchase_requests",
                                               "synchronize_purchase_requests"};
}    // namespace Counts

// What is absent is left out; an empty text is sent.
struct Count {
    std::string Phylum;
    std::optional<std::string> Class = {}, Family = {}, Genus = {}, Milestone = {};
    std::optional<std::int64_t> Value = 1;
};

// Sends the purchaser's analytics events. Without a track service it drops them.
class Telemetry {
public:
    explicit Telemetry(std::shared_ptr<TrackServiceBase> trackService) : _trackService(std::move(trackService)) {}

    void Send(const CountArea& area, const Count& count) const;
    // Empty without a track service, and also when the service itself names no player.
    std::optional<std::string> CurrentPlayerId() const;

private:
    const std::shared_ptr<TrackServiceBase> _trackService;
};

}    // namespace Vantor::Payments::IAP::Impl
