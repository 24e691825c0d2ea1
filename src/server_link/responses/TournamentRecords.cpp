#include "server_link/responses/TournamentRecords.h"

#include "engine/json/json.h"

namespace Tessaro {

void TournamentRoomInfo::CopyTo(TournamentInfoModel& model) const {
    model.RoomId = RoomId;
    model.CanJoinSilverTournament = AllowChipEntrance;
    model.CanJoinGoldTournament = AllowDiamondEntrance;
    model.EntryFeeChips = EntranceFeeChips;
    model.EntryFeeDiamonds = EntranceFeeDiamonds;
    model.InitialLifeCount = InitialLifeCount;
    model.RequiredWinCount = RequiredWinCount;
    model.PrizeChips = PrizeChips;
    model.PrizeDiamonds = PrizeDiamonds;
    model.IsActive = IsActive;
    model.MinLevel = MinLevel;
    model.RemainingTime = RemainingTimeInSeconds;
}

void TournamentRoomInfo::Describe(engine::JsonFields& fields) {
    fields("trnRoomId", RoomId);
    fields("allowChipEnt", AllowChipEntrance);
    fields("allowDiamondEnt", AllowDiamondEntrance);
    fields("entFeeChips", EntranceFeeChips);
    fields("entFeeDiamonds", EntranceFeeDiamonds);
    fields("initLifeCount", InitialLifeCount);
    fields("reqWinCount", RequiredWinCount);
    fields("segment", Segment);
    fields("bigPrizeForChipEnt", PrizeChips);
    fields("bigPrizeForDiamondEnt", PrizeDiamonds);
    fields("active", IsActive);
    fields("minLevelToJoin", MinLevel);
    fields("remTimeInSec", RemainingTimeInSeconds);
}

void TournamentUserState::Describe(engine::JsonFields& fields) {
    fields("trnRoomId", RoomId);
    fields("remLifeCount", RemainingLifeCount);
    fields("currentWinCount", CurrentWinCount);
    fields("paymentTypeId", PaymentTypeId);
    fields("needToClaimTrnWin", IsNeedToClaim);
    fields("segment", Segment);
    fields("currentJoinCount", CurrentJoinCount);
    fields("trnProgressCompleted", IsCompleted);
}

std::shared_ptr<TournamentUserModel> TournamentResponseHelper::CreateUserTournamentModel(
    const TournamentUserState& state, const TournamentInfoModel& tournament) {
    const auto model = std::make_shared<TournamentUserModel>();
    model->RoomId = state.RoomId;
    model->RemainingLifeCount = state.RemainingLifeCount;
    model->CurrentWinCount = state.CurrentWinCount;
    model->SetPaymentType(static_cast<PaymentType>(state.PaymentTypeId));
    model->IsNeedToClaim = state.IsNeedToClaim;
    model->Segment = state.Segment;
    model->CurrentJoinCount = state.CurrentJoinCount;
    model->IsCompleted = state.IsOver();
    model->Prize = model->Type() == TournamentType::Gold ? tournament.PrizeDiamonds : tournament.PrizeChips;
    return model;
}

}    // namespace Tessaro
