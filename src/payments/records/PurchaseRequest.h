#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/value.h"
#include "payments/models/PurchasableItem.h"

namespace Vantor::Payments::IAP {

// One attempt to buy a product. Its metadata outlives the process, and comes back with the purchase's events.
struct PurchaseRequest {
    static constexpr int REQUEST_EXPIRATION_IN_DAYS = 30;

    explicit PurchaseRequest(std::string productId, engine::ValueMap metadata = {});
    explicit PurchaseRequest(const std::shared_ptr<IAP::PurchasableItem>& item, engine::ValueMap metadata = {});

    engine::TimeSpan Expires = engine::TimeSpan::FromDays(REQUEST_EXPIRATION_IN_DAYS);
    std::string RequestId;
    std::optional<std::string> TransactionId;    // for the game to set
    std::shared_ptr<IAP::PurchasableItem> PurchasableItem;
    std::string ProductId;
    std::optional<std::string> ProductUrl, MicrosoftCollectionsToken;    // from the purchase server
    engine::ValueMap ReadOnlyMetadata;
    engine::DateTime StartTime;        // UTC
    std::function<bool()> IsWanted;    // asked, if there is one, right before the store opens its sheet

    bool IsProcessing() const { return !TransactionId; }
    bool HasExpired() const;
    std::string ToString() const;
    bool operator==(const PurchaseRequest& other) const { return RequestId == other.RequestId; }
};

// What an event tells of the request behind it.
struct PurchaseRequestInfo {
    PurchaseRequestInfo(std::string requestId, engine::ValueMap metadata, std::shared_ptr<IAP::PurchasableItem> item);

    std::string RequestId;
    engine::ValueMap Metadata;
    std::shared_ptr<IAP::PurchasableItem> PurchasableItem;

    std::string ToString() const;
};

}    // namespace Vantor::Payments::IAP
