#include "server_link/responses/PlayResponses.h"

#include "engine/json/json.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/responses/Plausible.h"

namespace Tessaro {

void GameStartResponse::Tiles::Describe(engine::JsonFields& fields) { fields("tiles", TileList); }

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

void GameStartResponse::Check() const {
    Plausible::TileId(Indicator);
    Plausible::PileCount(StackCount);
    if (TileIds.TileList) Plausible::Hand(*TileIds.TileList);
}

void PickTileResponse::PickTile::Describe(engine::JsonFields& fields) { fields("tileId", TileId); }

void PickTileResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("uid", From);
    fields("stackCount", PileCount);
    fields("autoPlay", IsAutoPlay);
    fields("tile", Tile);
}

void PickTileResponse::Check() const {
    if (ErrorCode != ServerError::Ok) return;
    Plausible::PileCount(PileCount);
    if (Tile && Tile->TileId != -1) Plausible::TileId(Tile->TileId);    // -1 is a hidden one, too
}

void ThrowTileResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("isAutoMove", IsAutoMove);
    fields("nextUser", NextUser);
    fields("tile", Tile);
}

void ThrowTileResponse::Check() const {
    if (ErrorCode == ServerError::Ok && Tile) Plausible::TileId(Tile->TileId);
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

void GameOverResponse::Check() const {
    std::vector<int> hand;
    for (const auto& set : TileIds) {
        Plausible::Require(!set.empty(), "a set without tiles");
        hand.insert(hand.end(), set.begin(), set.end());
    }
    Plausible::Hand(hand);
    Plausible::Amount(WinAmount);
    Plausible::Amount(SafeAmount);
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

}    // namespace Tessaro
