#include "server_link/responses/AuthenticateResponse.h"

#include "engine/json/json.h"
#include "server_link/models/UserModel.h"

namespace Tessaro {

void RoomData::Describe(engine::JsonFields& fields) {
    fields("minchips", MinChips);
    fields("maxcost", MaxCost);
    fields("name", Name);
    fields("roomId", Id);
    fields("users", Users);
    fields("mincost", MinCost);
}

void AuthenticateResponse::UserStats::CopyTo(TournamentStatsModel& model) const {
    model.JoinCount = TrnJc;
    model.WinTotalCount = TrnWc;
    model.WinSilverCount = TrnWcChip;
    model.WinGoldCount = TrnWcDiamond;
}

void AuthenticateResponse::UserStats::Describe(engine::JsonFields& fields) {
    fields("trnJC", TrnJc);
    fields("trnWC", TrnWc);
    fields("trnWCChip", TrnWcChip);
    fields("trnWCDiamond", TrnWcDiamond);
}

void AuthenticateResponse::UserData::CopyProfileTo(UserModel& user) const {
    user.Username = Name;
    user.LeaderboardReward = LeaderboardReward;
    user.Diamonds = Diamonds;
    user.CrownVisibility = CrownVisibility;
    user.BingoCurrency = BingoCurrency;
}

void AuthenticateResponse::UserData::CopyStandingTo(UserModel& user) const {
    user.Exp = Exp;
    user.Level = Level;
    user.LevelName = LevelGroup;
    user.Loyalty = Status;
    user.LastSeen = LastSeen;
    user.StatusVisibility = StatusVisibility;
}

void AuthenticateResponse::UserData::Describe(engine::JsonFields& fields) {
    fields("uid", Uid);
    fields.Line("name", Name);
    fields("status", Status);
    fields("statusVisibility", StatusVisibility);
    fields("userStats", UserStats);
    fields("crownVisibility", CrownVisibility);
    fields("level", Level);
    fields("chips", Chips);
    fields("bingoCurrency", BingoCurrency);
    fields("diamonds", Diamonds);
    fields("levelGroup", LevelGroup);
    fields("exp", Exp);
    fields("last_seen", LastSeen);
    fields("create_date", CreateDate);
    fields("game_count", GameCount);
    fields("lb_reward", LeaderboardReward);
}

void AuthenticateResponse::LegalData::Describe(engine::JsonFields& fields) {
    fields("type", Type);
    fields("tosLink", TosLink);
    fields("ppLink", PpLink);
    fields("helpLink", HelpLink);
    fields("tosUpdated", TosUpdated);
    fields("ppUpdated", PpUpdated);
}

void AuthenticateResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("legal", Legal);
    fields("user", User);
    fields("rooms", Rooms);
    fields("trnRoomInfo", TrnRoomInfo);
    fields("userTrnState", UserTrnState);
    fields("userExpiredTrnState", UserExpiredTrnState);
    fields("friends", Friends);
}

}    // namespace Tessaro
