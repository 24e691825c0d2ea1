/*
 * Ties the keys of the loyalty answer to the fields of its structs. LoyaltyResponse is the root
 * and leads to the player's own state and to the general tables of the programme. Keys named
 * through Needed are kept apart from those passed to fields directly, so choose between the two
 * when adding a key.
 */
#include "web_api/responses/LoyaltyResponse.h"

namespace Tessaro {

void LoyaltyEarnBonusInfoResponse::Describe(engine::JsonFields& fields) {
    fields.Needed("chips", Chips);
    fields.Needed("bonus", Bonus);
    fields("type", Type);
    fields("total_amount", TotalAmount);
}

void LoyaltyTypeChangeInfoResponse::Describe(engine::JsonFields& fields) {
    fields.Needed("new_type", NewType);
    fields.Needed("old_type", OldType);
}

void LoyaltyLastMonthDate::Describe(engine::JsonFields& fields) {
    fields("start", Start);
    fields("finish", Finish);
}

void LoyaltyPrizeChipPackageResponse::Describe(engine::JsonFields& fields) {
    fields.Needed("bonus", Bonus);
    fields.Needed("chips", Chips);
}

void LoyaltyLastMonthPrizeInfoResponse::Describe(engine::JsonFields& fields) {
    // Describe isn't virtual and this one hides the base's, so the base must be called by name, or
    // bonus and chips would stay 0. Its keys lie in the same JSON object as "date", not in a
    // nested one.
    LoyaltyPrizeChipPackageResponse::Describe(fields);
    fields("date", Date);
}

void LoyaltyUserInfoResponse::Describe(engine::JsonFields& fields) {
    fields("uid", Uid);
    fields("type", Type);
    fields("bonus", Bonus);
    fields("total_amount", TotalAmount);
    fields("earn_bonus_info", EarnBonusInfo);
    fields("type_change", TypeChange);
    fields("type_change_info", TypeChangeInfo);
    fields("last_month_prize_info", LastMonthPrizeInfo);
}

void LoyaltyUserTypeResponse::Describe(engine::JsonFields& fields) {
    fields.Needed("type", Type);
    fields("name", Name);
    fields.Needed("min", Min);
}

void LoyaltyPurchaseResponse::Describe(engine::JsonFields& fields) {
    fields.Needed("type", Type);
    fields("data", Data);
}

void LoyaltyInfoResponse::Describe(engine::JsonFields& fields) {
    fields("user_types", UserTypes);
    fields("prize_chip_packages", PrizeChipPackages);
    fields("bonus_values", BonusValues);
}

void LoyaltyResponse::Describe(engine::JsonFields& fields) {
    fields("user_info", UserInfo);
    fields("loyalty_info", LoyaltyInfo);
}

}    // namespace Tessaro
