#include "payments/service/PurchaseBodies.h"

#include "engine/base/text.h"
#include "payments/models/Reading.h"
#include "payments/support/PackageInfo.h"

namespace Vantor::Payments::IAP::Impl {

static engine::ValueMap DeviceMap(const InAppPurchaseSettings& settings, const Core::Platform::DeviceInfoBase& device) {
    const bool isAmazon = device.Platform() == Core::Platform::Platform::Amazon;
    return {{"device_id", device.DeviceUniqueIdentifier()},
            {"os", isAmazon ? "android" : engine::EnumName(device.Platform())},
            {"os_version", device.OperatingSystem()},
            {"form_factor", engine::EnumName(device.FormFactor())},
            {"manufacturer", engine::ToLower(device.Manufacturer())},
            {"model", device.DeviceModel()},
            {"game_version", settings.GameVersion},
            {"sdk_version", PackageInfo::PackageVersion},
            {"store", settings.ActiveStoreName()}};
}

static engine::ValueMap CustomAttributes(const std::string& requestId, const std::shared_ptr<PurchasableItem>& item,
                                         const engine::ValueMap& metadata) {
    engine::ValueMap attributes{{IapClientRequestId, requestId}};
    if (item && item->StoreInfo) attributes.Set(IapClientStoreProduct, item->StoreInfo->ToDictionary());
    else if (item) attributes.Set(IapClientPurchasableItem, item->ToDictionary());
    for (const auto& [key, value] : metadata)
        if (!attributes.Has(key)) attributes.Set(key, value);
    return attributes;
}

static void SetUnlessEmpty(engine::ValueMap& body, const char* key, const std::string& text) {
    if (!text.empty()) body.Set(key, text);
}

PurchaseBodies::PurchaseBodies(std::shared_ptr<const InAppPurchaseSettings> settings,
                               const Core::Platform::DeviceInfoBase& deviceInfo)
    : _settings(std::move(settings)), _clientId(deviceInfo.ClientId()), _device(DeviceMap(*_settings, deviceInfo)) {}

PurchaseBodies::Body PurchaseBodies::Initialization(const PurchaseRequest& request,
                                                    const WebPurchaseOptions& options) const {
    Body body{
        {"store", _settings->ActiveStoreName()},
        {"product_id", request.ProductId},
        {"request_id", request.RequestId},
        {"request_date", InAppPurchaseServiceBase::FormatDateTime(request.StartTime)},
        {"custom_attributes", CustomAttributes(request.RequestId, request.PurchasableItem, request.ReadOnlyMetadata)},
        {"client_id", _clientId},
        {"vendors", options.Vendors ? engine::Value(ToList(*options.Vendors)) : engine::Value()},
        {"language", options.Language},
        {"token", options.Token}};
    SetUnlessEmpty(body, "locale", options.Locale);
    SetUnlessEmpty(body, "localized_currency", options.Currency);
    SetUnlessEmpty(body, "country_of_purchase", options.Country);
    return body;
}

PurchaseBodies::Body PurchaseBodies::Products(const std::vector<std::string>& productIds, const OptionalText& currency,
                                              const OptionalText& locale) const {
    Body body{{"product_ids", ToList(productIds)},
              {"locale", locale.value_or(DefaultLocale)},
              {"currency", currency.value_or(DefaultCurrency)},
              {"device", _device}};
    if (!_settings->GameSkuLabel.empty()) body.Set("game_sku", _settings->GameSku());
    return body;
}

PurchaseBodies::Body PurchaseBodies::StoreProducts(const std::vector<StoreProduct>& products) {
    engine::ValueList list;
    for (const StoreProduct& product : products)
        list.emplace_back(Body{{"name", product.Name},
                               {"description", product.Description},
                               {"display_price", product.DisplayPrice},
                               {"price_amount", product.PriceAmount},
                               {"currency", product.Currency},
                               {"product_id", product.ProductId}});
    return {{"store_products", list}};
}

static void AddStoreParts(engine::ValueMap& body, const TransactionData::PurchaseData& purchase) {
    if (purchase.GooglePlay) body.Set("receipt_signature", purchase.GooglePlay->Signature);
    if (purchase.Amazon) {
        body.Set("receipt_user_id", purchase.Amazon->UserId);
        body.Set("sandbox", purchase.Amazon->Sandbox);
    }
    if (purchase.Simulator)
        body.Set("delayed_until", InAppPurchaseServiceBase::FormatDateTime(purchase.Simulator->DelayedUntil));
}

PurchaseBodies::Body PurchaseBodies::Transaction(const TransactionData& transaction,
                                                 const Passthrough& passthrough) const {
    Body body{{"game_sku", _settings->GameSku()},
              {"product_id", transaction.ProductId},
              {"device", _device},
              {"client_id", _clientId}};
    if (const auto& purchase = transaction.Purchase) {
        body.Set("transaction_identifier", purchase->TransactionId);
        body.Set("receipt_data", purchase->ReceiptData);
        body.Set("transaction_date", purchase->Date);
    }
    if (const auto& failure = transaction.Failed) {
        body.Set("error_code", engine::EnumName(failure->Error));
        body.Set("error_message", failure->ErrorMessage);
    }
    if (passthrough) {
        const auto& item = passthrough->PurchasableItem;
        body.Set("request_id", passthrough->PurchaseRequestId);
        if (!_settings->SendMetadataOnlyInInitialize())
            body.Set("metadata", CustomAttributes(passthrough->PurchaseRequestId, item, passthrough->Metadata));
        if (item) {
            body.Set("game_sku_id", item->GameSkuId);
            body.Set("localized_amount", item->PriceAmount);
            body.Set("localized_currency", item->Currency);
        }
    }
    if (transaction.Purchase) AddStoreParts(body, *transaction.Purchase);
    return body;
}

PurchaseBodies::Body PurchaseBodies::SubscriptionReclaim(const char* receiptKey, engine::Value receipt) const {
    return {{"gameSku", _settings->GameSku()},
            {receiptKey, std::move(receipt)},
            {"device", _device},
            {"clientId", _clientId}};
}

PurchaseBodies::Body PurchaseBodies::Reclaim(const OptionalText& receipt,
                                             const std::optional<InAppPurchaseServiceBase::Receipts>& pairs) const {
    Body body{{"gameSku", _settings->GameSku()},
              {"device", _device},
              {"clientId", _clientId},
              {"store", _settings->ActiveStoreName()}};
    if (receipt) body.Set("receipts", receipt);
    if (pairs) body.Set("receipt_pairs", ToList(*pairs));
    return body;
}

PurchaseBodies::Body PurchaseBodies::Web(const WebPurchase& purchase) const {
    Body body{{"device", _device},
              {"product_id", purchase.ProductId},
              {"request_id", purchase.RequestId},
              {"client_id", _clientId},
              {"save_card", purchase.ShouldSaveCard && !purchase.IsUsingSavedCard},
              {"vendor", purchase.Vendor}};
    if (purchase.Vendor == DirectPayVendor::Braintree) body.Set("braintree_nonce", purchase.Id);
    else body.Set(purchase.IsUsingSavedCard ? "card_to_charge" : "payment_source_id", purchase.Id);
    if (purchase.Vendor == DirectPayVendor::ApplePayStripe || purchase.Vendor == DirectPayVendor::GoogleWalletStripe)
        body.Set("payment_intent_id", purchase.IntentId);
    SetUnlessEmpty(body, "receipt_email", purchase.Email);
    if (purchase.Metadata) body.Set("metadata", *purchase.Metadata);
    return body;
}

}    // namespace Vantor::Payments::IAP::Impl
