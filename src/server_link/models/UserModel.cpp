/*
 * Changes the signed-in player's state and raises the matching events, and derives short texts
 * from the fields. The setters store the new value before they raise, so a listener that reads the
 * model sees the new state.
 */
#include "server_link/models/UserModel.h"

#include <utility>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/base/saturating.h"

namespace Tessaro {

// Takes a difference, unlike UpdateDiamond. The sum stops at the limits of the type, but the event
// still carries the full amount passed in.
void UserModel::UpdateChip(std::int64_t added, EventType updateReason) {
    Chips = engine::SaturatingAdd(Chips, added);
    OnChipChanged.Raise(added, updateReason);
}

// Takes the new balance and works out the difference for the event: from 200 to 500 raises 300.
void UserModel::UpdateDiamond(std::int64_t balance, EventType updateReason) {
    const std::int64_t before = std::exchange(Diamonds, balance);
    OnDiamondChanged.Raise(engine::SaturatingSubtract(balance, before), updateReason);
}

// A state raises the set event, even for the same run. Null raises the end event only if there was
// a state before, so clearing twice reports one end.
void UserModel::SetActiveTournamentState(std::shared_ptr<TournamentUserModel> state) {
    const auto before = std::exchange(_activeTournamentState, std::move(state));
    if (before && _activeTournamentState && _activeTournamentState->IsSameRunAs(*before))
        _activeTournamentState->Prize = before->Prize;    // the new state may have the prize of a later tournament
    if (_activeTournamentState) OnActiveTournamentStateSet.Raise();
    else if (before) OnTournamentRunEnded.Raise();
}

bool UserModel::IsFacebookUser() const {
    std::int64_t id = 0;
    return engine::TryParseNumber(UserId, engine::NumberStyle::Whole, id) && id > 0;
}

// Adds the chips to the text only; the balance stays as it is.
std::string UserModel::GenusByAddingChip(std::int64_t addedChip) const {
    const int accountDays = (engine::clock.UtcNow() - CreateDate).Days();
    return engine::Format("{0}:{1}:{2}:{3}:{4}", Chips + addedChip, Diamonds, Level, accountDays, GameCount);
}

engine::JsonMap<std::string> UserModel::AsVariables() const {
    return {{"chips", std::to_string(Chips)},
            {"diamonds", std::to_string(Diamonds)},
            {"level", std::to_string(Level)},
            {"game_count", std::to_string(GameCount)}};
}

std::string UserModel::SessionId() const { return UserId + "_" + std::to_string(LastSeen); }

// Resets the fields directly, so no balance or tournament event is raised. Source and
// PreviousLoginType keep their values.
void UserModel::Clear() {
    for (std::string* text :
         {&Username, &UserId, &FirstName, &Email, &LastName, &Currency, &LevelName, &AvatarUrl128Px})
        text->clear();
    TournamentStats.reset();
    _activeTournamentState.reset();
    ExpiredTournamentState.reset();
    Diamonds = Chips = BingoCurrency = LastSeen = 0;
    Loyalty = Level = Exp = GameCount = 0;
    CrownVisibility = StatusVisibility = IsTakenOver = false;
    LastGameStatus = Tessaro::LastGameStatus::None;
    CreateDate = {};
    PrevContext = ContextType::Menu;
    CurrentContext = ContextType::Login;
}

}    // namespace Tessaro
