#include "server_link/responses/FriendsData.h"

#include "engine/base/number_text.h"
#include "engine/json/json.h"
#include "server_link/responses/PlayerPicture.h"

namespace Tessaro {

std::int64_t FriendsData::ChipAmount() const {
    std::int64_t amount = 0;
    engine::TryParseNumber(Chips, engine::NumberStyle::Whole, amount);
    return amount;
}

std::shared_ptr<FriendModel> FriendsData::ToFriend(const IFacebookService& facebookService) const {
    const auto model = std::make_shared<FriendModel>();
    model->UserId = Uid;
    model->Name = Name;
    model->Chips = ChipAmount();
    model->FType = FType;
    model->FriendStatus = PresenceOf(InTable, InTournamentTable, Online);
    model->LastSeenInMilliseconds = LastSeenInMilliseconds;
    model->FacebookImageUrl = PlayerPicture(facebookService, Uid);
    model->Level = Level;
    model->LoyaltyType = static_cast<LoyaltyType>(Status);
    model->IsLoyaltyVisible = StatusVisibility;
    return model;
}

void FriendsData::Describe(engine::JsonFields& fields) {
    fields("uid", Uid);
    fields.Line("name", Name);
    fields("last_seen", LastSeenInMilliseconds);
    fields("chips", Chips);
    fields("fType", FType);
    fields("level", Level);
    fields("online", Online);
    fields("isInTable", InTable);
    fields("isTrnTable", InTournamentTable);
    fields("status", Status);
    fields("statusVisibility", StatusVisibility);
}

FriendStatus PresenceOf(bool isInTable, bool isInTournamentTable, bool isOnline) {
    if (isInTable) return FriendStatus::JoinGame;
    if (isInTournamentTable) return FriendStatus::Tournament;
    return isOnline ? FriendStatus::Online : FriendStatus::Offline;
}

}    // namespace Tessaro
