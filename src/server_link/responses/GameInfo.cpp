#include "server_link/responses/GameInfo.h"

#include "engine/json/json.h"

namespace Tessaro {

void GameInfo::TurnInfoData::Describe(engine::JsonFields& fields) {
    fields("remainingTime", RemainingTime);
    fields("currentPlayerId", CurrentPlayerUid);
}

void GameInfo::Tiles::Describe(engine::JsonFields& fields) { fields("tiles", TileList); }

void GameInfo::TileHistoryInfo::Describe(engine::JsonFields& fields) { fields("tiles", TileList); }

void GameInfo::UserPileInfo::Describe(engine::JsonFields& fields) {
    fields("uid", UserId);
    fields("count", Count);
}

void GameInfo::Describe(engine::JsonFields& fields) {
    fields("turnInfo", TurnInfo);
    fields("gosterge", Indicator);
    fields("stackCount", StackCount);
    fields("gameId", GameId);
    fields("deck", TileIds);
    fields("tileHistory", TileHistory);
    fields("userPileCount", UserPileCounts);
}

}  // namespace Tessaro
