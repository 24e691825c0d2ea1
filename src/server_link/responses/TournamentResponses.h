#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/json/json_types.h"
#include "server_link/responses/AuthenticateResponse.h"

namespace Tessaro {

struct TournamentJoinResponse : IResponse {
    int RoomId = 0;
    std::optional<TournamentUserState> UserTrnState;
    void Describe(engine::JsonFields& fields);
};

struct TournamentMatchMakeResponse : IResponse {};
struct TournamentCancelMatchMakeResponse : IResponse {};

struct TournamentMatchedPlayer {
    std::int64_t UserId = 0;
    std::string UserName;
    int Loyalty = 0;    // a LoyaltyType
    int Level = 0;
    bool LoyaltyVisibility = false, CrownVisibility = false;
    AuthenticateResponse::UserStats Stats;

    bool IsFacebookUser() const { return UserId > 0; }
    void Describe(engine::JsonFields& fields);
};

// Who plays the next game, the player included.
struct TournamentMatchFoundResponse : IResponse {
    std::optional<std::vector<TournamentMatchedPlayer>> MatchedPlayers;
    void Describe(engine::JsonFields& fields);
};

// A tournament has started or ended.
struct TournamentNotificationResponse : IResponse {
    static constexpr int Started = 1;

    int NotificationType = 0;
    std::optional<TournamentRoomInfo> TrnRoomInfo;
    void Describe(engine::JsonFields& fields);
};

struct TournamentOffer {
    std::int64_t Price = 0;
    int PaymentTypeId = 0;    // a PaymentType
    void Describe(engine::JsonFields& fields);
};

// More lives after a lost game.
struct TournamentOfferResponse : IResponse {
    std::optional<engine::JsonMap<TournamentOffer>> TournamentOffers;    // by the number of lives
    void Describe(engine::JsonFields& fields);
};

struct TournamentOfferUserReactionResponse : IResponse {
    int RemainingLifeCount = 0;    // 0: the offer was declined
    void Describe(engine::JsonFields& fields);
};

struct TournamentStateUpdateResponse : IResponse {
    std::optional<TournamentUserState> UserTrnState;
    bool IsTrnWinner = false;
    void Describe(engine::JsonFields& fields);
};

void RegisterTournamentAnswers(ResponseCommandTables& table);

}    // namespace Tessaro
