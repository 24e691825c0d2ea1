#include "web_api/requests/BonusRequests.h"

#include "engine/base/enum_names.h"
#include "engine/base/text.h"
#include "shell/utils/Util.h"

namespace Tessaro {

DailyBonusClaimRequest::DailyBonusClaimRequest(const DailyBonusGrant& grant, bool isAdWatched)
    : BackendRequest(HttpMethod::Post, "dailybonus") {
    AddParameter("token", grant.Token);
    AddParameter("total_bonus", grant.TotalBonus);
    AddParameter("timestamp", grant.Timestamp);
    AddParameter("sequence", grant.Sequence);
    AddParameter("is_ad_watched", isAdWatched);
}

void DailyBonusClaimRequest::SetAd(const std::string& token, std::int64_t timestamp) {
    AddParameter("ad_token", token);
    AddParameter("ad_timestamp", timestamp);
}

CheckGiftByLinkRequest::CheckGiftByLinkRequest(const std::string& uid, const std::string& eventId,
                                               const std::string& token)
    : BackendRequest(HttpMethod::Post, "gift/chip/collect") {
    AddParameter("uid", uid);
    AddParameter("token", token);
    AddParameter("eventId", eventId);
    AddParameter("hash", Util::Md5(Salt("GiftByLinkSalt") + uid + eventId));
}

FortuneWheelClaimRequest::FortuneWheelClaimRequest(std::int64_t claimId, bool isDouble)
    : BackendRequest(HttpMethod::Post, "wheel/claim") {
    AddParameter("claim_id", claimId);
    AddParameter("is_double", isDouble);
    AddBuildNumber();
}

FortuneWheelPurchaseRequest::FortuneWheelPurchaseRequest(WheelType type, int segment, PriceType priceType)
    : BackendRequest(HttpMethod::Post, "wheel/purchase") {
    AddWheel(type, segment, priceType);
    AddBuildNumber();
}

FortuneWheelPurchaseRequest::FortuneWheelPurchaseRequest(WheelType type, int segment, const std::string& adToken,
                                                         std::int64_t adTimestamp)
    : BackendRequest(HttpMethod::Post, "wheel/purchase") {
    AddWheel(type, segment, PriceType::Ad);
    AddParameter("ad_token", adToken);
    AddParameter("ad_timestamp", adTimestamp);
    AddBuildNumber();
}

void FortuneWheelPurchaseRequest::AddWheel(WheelType type, int segment, PriceType priceType) {
    AddParameter("wheel_type", engine::ToUpper(engine::EnumName(type)));
    AddParameter("payment_type", engine::ToUpper(engine::EnumName(priceType)));
    AddParameter("segment", segment);
}

}    // namespace Tessaro
