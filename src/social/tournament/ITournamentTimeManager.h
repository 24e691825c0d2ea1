#pragma once
#include <string>

#include "engine/base/event.h"

namespace Tessaro {

// Counts down to the end of the tournament.
struct ITournamentTimeManager {
    virtual ~ITournamentTimeManager() = default;
    engine::Event<> OnTournamentTickStarted;
    engine::Event<const std::string&> OnTournamentTick;    // "25:01:01", every second
    engine::Event<> OnTournamentTickFinished;
    virtual const std::string& FormattedDate() const = 0;    // as of the last tick
    virtual void Initialize(bool isNotification) = 0;        // true: also raises OnTournamentTickStarted
    virtual void Finish() = 0;
};

}    // namespace Tessaro
