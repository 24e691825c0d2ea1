/*
 * Holds the answers about payments: verification by store, the fraud check, a campaign's state and
 * the player's payment dates. The verification and fraud answers take their number and message
 * from StatusResponse, and the others describe their own keys.
 */
#pragma once
#include <cstdint>
#include <string>

#include "engine/json/json.h"
#include "web_api/responses/StatusResponse.h"

namespace Tessaro {

enum class MobilePurchaseVerificationStatus { Retry = -1, Invalid = 0, Successful = 1, AlreadyApproved = 2 };

struct MobilePurchaseVerificationResponse : StatusResponse {
    MobilePurchaseVerificationStatus GetStatus() const {
        using enum MobilePurchaseVerificationStatus;
        // Any int may be cast, as a scoped enum is based on int. The range check then turns
        // unknown numbers into Retry: 2 gives AlreadyApproved, while 3 or -5 gives Retry.
        // Success() is true for 1 alone, so it doesn't cover AlreadyApproved.
        const auto status = static_cast<MobilePurchaseVerificationStatus>(Status);
        return status >= Invalid && status <= AlreadyApproved ? status : Retry;
    }
};

struct FacebookPurchaseVerificationResponse : StatusResponse {};
struct FraudCheckResponse : StatusResponse {};

// The bare answers of the fraud check.
struct FraudStatus {
    static constexpr const char *Blacklisted = "-1", *Fraudulent = "0", *Success = "1";
};

struct CampaignStatusResponse {
    std::string Message;
    bool IsAvailable = false, ShouldRetry = false;
    void Describe(engine::JsonFields& fields) {
        fields("message", Message);
        fields("isAvailable", IsAvailable);
        fields("shouldRetry", ShouldRetry);
    }
};

struct PaymentInfoResponse {
    std::string Uid;
    std::int64_t LastPurchaseDate = 0, UserCreateDate = 0;    // in Unix seconds
    void Describe(engine::JsonFields& fields) {
        fields("uid", Uid);
        fields("last_purchase_date", LastPurchaseDate);
        fields("user_create_date", UserCreateDate);
    }
};

}    // namespace Tessaro
