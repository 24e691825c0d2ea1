#pragma once
#include "engine/base/event.h"

namespace Tessaro {

enum class TournamentClientsError { TournamentLoose = 0, TournamentOffer = 1 };
enum class FortuneWheelError { NoAvailableWheel = 0, NotEnoughDiamonds = 1 };

// The server's codes; others may come.
enum class TournamentJoinError {
    TournamentJoinSuccess = 0,
    TournamentInactive = -1,
    InvalidPaymentType = -2,
    NotEnoughChips = -3,
    NotEnoughDiamonds = -4,
    NotEnoughLevel = -5,
    InvalidRequest = -7,
    ErrorCodeTournamentLimit = -10
};
enum class MatchMakeError {
    None = 0,
    TournamentInactive = -1,
    InvalidPaymentType = -2,
    ZeroRemainingLife = -6,
    CantFindOpponent = -9
};

// Tells the screens what went wrong in a tournament or at the wheel.
struct KovelaErrorModel {
    engine::Event<TournamentJoinError> OnTournamentJoinError;
    engine::Event<MatchMakeError> OnTournamentMatchMakeError;
    engine::Event<TournamentClientsError> OnTournamentClientError;
    engine::Event<FortuneWheelError> OnFortuneWheelError;

    void SetTournamentJoinError(int code) { OnTournamentJoinError.Raise(static_cast<TournamentJoinError>(code)); }
    void SetTournamentMatchMakeError(int code) { OnTournamentMatchMakeError.Raise(static_cast<MatchMakeError>(code)); }
    void SetTournamentClientError(TournamentClientsError code) { OnTournamentClientError.Raise(code); }
    void SetFortuneWheelError(FortuneWheelError code) { OnFortuneWheelError.Raise(code); }
};

}    // namespace Tessaro
