#include "server_link/responses/GameInfo.h"

#include "engine/json/json.h"
#include "server_link/responses/Plausible.h"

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

void GameInfo::Check() const {
    Plausible::TileId(Indicator);
    Plausible::PileCount(StackCount);
    if (TileIds) Plausible::Hand(TileIds->TileList);
    if (TileHistory)
        for (const auto& stack : TileHistory->TileList) Plausible::Stack(stack);
}

}    // namespace Tessaro
