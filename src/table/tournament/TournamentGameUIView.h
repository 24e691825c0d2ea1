#pragma once
#include "social/tournament/elements/TournamentStepView.h"
#include "table/screen/BaseGameUIView.h"
#include "table/tournament/ITournamentGame.h"

namespace Tessaro {

// What lies around a tournament's game: the ladder and the menu.
class TournamentGameUIView : public BaseGameUIView<IGameListener>, public ITournamentGameUiView {
public:
    void SetListener(engine::Ref<IGameListener> listener) override { GameListener = std::move(listener); }
    void SetGameData(bool isGoldTournament, int requiredSteps, int currentStep) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<TournamentStepView> tournamentStepView;
};

}    // namespace Tessaro
