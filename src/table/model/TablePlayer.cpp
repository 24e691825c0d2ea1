#include "table/model/TablePlayer.h"

namespace Tessaro {

void TablePlayer::UserTrnStats::Describe(engine::JsonFields& fields) {
    fields("trnJC", TournamentJoinCount);
    fields("trnWC", TournamentWonCount);
    fields("trnWCChip", TournamentWinChips);
    fields("trnWCDiamond", TournamentWonDiamond);
}

void TablePlayer::Describe(engine::JsonFields& fields) {
    fields("uid", UserId);
    fields.Line("name", UserName);
    fields("userStats", UserTournamentStats);
    fields("status", Loyalty);
    fields("lb_reward", LeaderboardReward);
    fields("statusVisibility", LoyaltyVisibility);
    fields("level", Level);
    fields("chips", Chips);
    fields("exp", Experience);
    fields("position", Position);
    fields("goingDouble", IsGoingDouble);
    fields("giftId", GiftId);
}

}    // namespace Tessaro
