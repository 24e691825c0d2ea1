#pragma once
#include <functional>
#include <memory>
#include <string>

#include "shell/screens/BasicPopupModel.h"

// The message popups of a tournament. Every button closes its popup, and none is shown twice at a time.
namespace Tessaro::TournamentMessages {

using Model = std::shared_ptr<BasicPopupModel>;
using Action = std::function<void()>;

inline constexpr char OverId[] = "tournament_closed";    // the UniqueId of messages that the tournament is over

Model Notice(const std::string& text);    // an empty one reads as a general error
Model Inactive();
Model RunLost();
Model LevelTooLow(int minLevel);
Model LimitReached();
Model LastChance(Action giveUp);
Model Draw();
Model ConfirmLeaving(Action leave);

}    // namespace Tessaro::TournamentMessages
