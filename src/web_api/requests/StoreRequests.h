#pragma once
#include <string>
#include <utility>

#include "web_api/http/WebUrlBuilder.h"
#include "web_api/requests/BackendRequest.h"

namespace Tessaro {

struct FetchProductsRequest : BackendRequest {
    FetchProductsRequest(const std::string& userId, bool isAlmostFreeActive);
};

// What the phone's store says of a purchase.
struct AndroidReceipt {
    std::string OrderId, PackageName, ProductId, PurchaseToken;
};

struct MobilePurchaseVerificationRequest : BackendRequest {
    MobilePurchaseVerificationRequest();
    void SetUserId(const std::string& userId) { AddParameter("uid", userId); }
    void SetAndroidJson(const AndroidReceipt& receipt);
};

class PurchaseVerificationRequest : public BackendRequest {
public:
    WebUrlBuilder GetUrlBuilder(const std::string& baseUrl) const override;

protected:
    PurchaseVerificationRequest() : BackendRequest(HttpMethod::Post, "npe/callback.php") {}
};

struct FacebookPurchaseVerificationRequest : PurchaseVerificationRequest {
    void SetSignedRequest(const std::string& value) { AddParameter("signed_request", value); }
    void SetPaymentId(const std::string& value) { AddParameter("payment_id", value); }
    void SetStatus(const std::string& value) { AddParameter("status", value); }
    void SetProductId(const std::string& value) { AddParameter("product_id", value); }
};

// Its query has a signature, made when the address is built.
struct FraudCheckRequest : BackendRequest {
    explicit FraudCheckRequest(std::string uid)
        : BackendRequest(HttpMethod::Post, "fraud_check.php"), Uid(std::move(uid)) {}
    WebUrlBuilder GetUrlBuilder(const std::string& baseUrl) const override;

    const std::string Uid;
};

struct PaymentInfoRequest : BackendRequest {
    explicit PaymentInfoRequest(const std::string& uid);
};

struct CampaignStatusRequest : BackendRequest {
    CampaignStatusRequest(const std::string& uid, const std::string& campaign);
};

}    // namespace Tessaro
