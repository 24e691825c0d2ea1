/*
 * Shows a date text that never changes and raises its tick events just when Initialize gets true
 * or Finish is called.
 */
#pragma once
#include "social/tournament/ITournamentTimeManager.h"

namespace fakes {

class TournamentClock : public Tessaro::ITournamentTimeManager {
public:
    const std::string& FormattedDate() const override { return _date; }
    void Initialize(bool isNotification) override {
        if (isNotification) OnTournamentTickStarted.Raise();
    }
    void Finish() override { OnTournamentTickFinished.Raise(); }

private:
    const std::string _date = "00:00:00";
};

}    // namespace fakes
