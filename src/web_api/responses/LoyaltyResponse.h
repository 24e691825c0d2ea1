/*
 * Holds the loyalty programme's data: the player's type, bonus and recent changes on one side, and
 * the tables of types, prizes and bonus values on the other. LoyaltyResponse joins the two, and
 * either may be absent. Plain fields keep their defaults until Describe fills them, while optional
 * ones show that there is no value.
 */
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/json/json.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

struct LoyaltyEarnBonusInfoResponse {
    std::int64_t Chips = 0;
    int Bonus = 0;
    std::string Type;
    std::int64_t TotalAmount = 0;
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyTypeChangeInfoResponse {
    // Both start as Plus, so equal values may just mean that nothing has been read yet.
    LoyaltyType NewType = LoyaltyType::Plus, OldType = LoyaltyType::Plus;
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyLastMonthDate {
    std::string Start, Finish;
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyPrizeChipPackageResponse {
    int Bonus = 0;
    std::int64_t Chips = 0;
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyLastMonthPrizeInfoResponse : LoyaltyPrizeChipPackageResponse {
    LoyaltyLastMonthDate Date;
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyUserInfoResponse {
    std::int64_t Uid = 0;
    LoyaltyType Type = LoyaltyType::Plus;
    int Bonus = 0, TotalAmount = 0;
    // Check this before use: the player may have no such bonus. The same goes for the two infos
    // below.
    std::optional<LoyaltyEarnBonusInfoResponse> EarnBonusInfo;
    bool TypeChange = false;
    std::optional<LoyaltyTypeChangeInfoResponse> TypeChangeInfo;
    std::optional<LoyaltyLastMonthPrizeInfoResponse> LastMonthPrizeInfo;
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyUserTypeResponse {
    LoyaltyType Type = LoyaltyType::Plus;
    std::string Name;
    int Min = 0;
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyPurchaseResponse {
    LoyaltyType Type = LoyaltyType::Plus;
    // A key may stand without points, so test the value as well as the key.
    engine::JsonMap<std::optional<std::int64_t>> Data;    // loyalty points by the number of chips bought
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyBonusValuesResponse {
    std::optional<std::vector<std::optional<LoyaltyPurchaseResponse>>> Purchase;
    void Describe(engine::JsonFields& fields) { fields("purchase", Purchase); }
};

struct LoyaltyInfoResponse {
    // Two checks are needed here, for the list itself and for each element, since either may be
    // empty. The lists of prizes and purchases are built in the same way.
    std::optional<std::vector<std::optional<LoyaltyUserTypeResponse>>> UserTypes;
    std::optional<std::vector<std::optional<LoyaltyPrizeChipPackageResponse>>> PrizeChipPackages;
    // Not optional itself: without bonus values it is still there, with an empty Purchase.
    LoyaltyBonusValuesResponse BonusValues;
    void Describe(engine::JsonFields& fields);
};

struct LoyaltyResponse {
    std::optional<LoyaltyUserInfoResponse> UserInfo;
    std::optional<LoyaltyInfoResponse> LoyaltyInfo;
    void Describe(engine::JsonFields& fields);
};

}    // namespace Tessaro
