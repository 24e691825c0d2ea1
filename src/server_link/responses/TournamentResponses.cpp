#include "server_link/responses/TournamentResponses.h"

#include "engine/json/json.h"

namespace Tessaro {

void TournamentJoinResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("trnRoomId", RoomId);
    fields("userTrnState", UserTrnState);
}

void TournamentMatchedPlayer::Describe(engine::JsonFields& fields) {
    fields("uid", UserId);
    fields.Line("name", UserName);
    fields("status", Loyalty);
    fields("level", Level);
    fields("statusVisibility", LoyaltyVisibility);
    fields("crownVisibility", CrownVisibility);
    fields("userStats", Stats);
}

void TournamentMatchFoundResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("matchedPlayers", MatchedPlayers);
}

void TournamentNotificationResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("notifTypeId", NotificationType);
    fields("trnRoomInfo", TrnRoomInfo);
}

void TournamentOffer::Describe(engine::JsonFields& fields) {
    fields("price", Price);
    fields("paymentTypeId", PaymentTypeId);
}

void TournamentOfferResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("offers", TournamentOffers);
}

void TournamentOfferUserReactionResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("remLifeCount", RemainingLifeCount);
}

void TournamentStateUpdateResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("userTrnState", UserTrnState);
    fields("isTrnWinner", IsTrnWinner);
}

}    // namespace Tessaro
