#pragma once
#include <cstdint>
#include <string>

#include "store/models/DailyBonusData.h"
#include "store/models/Wheel.h"
#include "web_api/requests/BackendRequest.h"

namespace Tessaro {

struct DailyBonusRequest : BackendRequest {
    DailyBonusRequest() : BackendRequest(HttpMethod::Get, "dailybonus") {}
};

struct DailyBonusClaimRequest : BackendRequest {
    DailyBonusClaimRequest(const DailyBonusGrant& grant, bool isAdWatched);
    void SetAd(const std::string& token, std::int64_t timestamp);
};

struct CheckGiftByLinkRequest : BackendRequest {
    CheckGiftByLinkRequest(const std::string& uid, const std::string& eventId, const std::string& token);
};

struct FortuneWheelRequest : BackendRequest {
    FortuneWheelRequest() : BackendRequest(HttpMethod::Get, "wheel") { AddBuildNumber(); }
};

struct FortuneWheelUserDataRequest : BackendRequest {
    FortuneWheelUserDataRequest() : BackendRequest(HttpMethod::Get, "wheel/user") { AddBuildNumber(); }
};

struct FortuneWheelClaimRequest : BackendRequest {
    FortuneWheelClaimRequest(std::int64_t claimId, bool isDouble);
};

class FortuneWheelPurchaseRequest : public BackendRequest {
public:
    FortuneWheelPurchaseRequest(WheelType type, int segment, PriceType priceType);
    FortuneWheelPurchaseRequest(WheelType type, int segment, const std::string& adToken, std::int64_t adTimestamp);

private:
    void AddWheel(WheelType type, int segment, PriceType priceType);
};

}    // namespace Tessaro
