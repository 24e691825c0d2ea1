#include "server_link/responses/PlayResponses.h"

#include "engine/json/json.h"

namespace Tessaro {

void GameStartResponse::Dealers::Describe(engine::JsonFields& fields) {
    fields("dealers", DealerList);
    fields("safeChip", SafeChip);
}

void GameStartResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("stackCount", StackCount);
    fields("deck", TileIds);
    fields("dealer", Dealer);
    fields("gosterge", Indicator);
    fields("safeChips", SafeChip);
    fields("gameId", GameId);
    fields("safeUsers", SafeUsers);
}

void PickTileResponse::PickTile::Describe(engine::JsonFields& fields) { fields("tileId", TileId); }

void PickTileResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("uid", From);
    fields("stackCount", PileCount);
    fields("autoPlay", IsAutoPlay);
    fields("tile", Tile);
}

void ThrowTileResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("isAutoMove", IsAutoMove);
    fields("nextUser", NextUser);
    fields("tile", Tile);
}

void TrumpResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("userId", UserId);
}

void GoToDoubleResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("userId", UserId);
}

void GameOverResponse::GameOverPlayer::Describe(engine::JsonFields& fields) { fields("experience", Info); }

void GameOverResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("winnerDeck", TileIds);
    fields("lastThrown", LastThrownTileId);
    fields("winnerUid", WinnerUid);
    fields("winAmount", WinAmount);
    fields("safeAmount", SafeAmount);
    fields("winSafe", IsWinSafe);
    fields("newDealer", NewDealer);
    fields("secondWinner", SecondWinnerUid);
    fields("players", TablePlayers);
}

std::vector<TablePlayerPtr> GameOverResponse::Winners() const {
    std::vector<TablePlayerPtr> winners;
    for (const auto& [player] : TablePlayers)
        if (player && player->UserId != 0 && (player->UserId == WinnerUid || player->UserId == SecondWinnerUid))
            winners.push_back(player);
    return winners;
}

void ChipUpdateResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("eventType", Event);
    fields("chip", Chip);
    fields("userId", UserId);
    fields("level", Level);
}

}  // namespace Tessaro
