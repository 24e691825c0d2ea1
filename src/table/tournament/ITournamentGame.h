#pragma once
#include "shell/screens/IListenedView.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "table/screen/IBasicGame.h"

namespace Tessaro {

struct ITournamentGameBaseUIView : virtual IView {    // what lies behind the table
    virtual void SetTournamentType(bool isGoldTournament) = 0;
};

struct ITournamentGameUiView : virtual IInGameMenuView {
    virtual void SetListener(engine::Ref<IGameListener> listener) = 0;
    virtual void SetGameData(bool isGoldTournament, int requiredSteps, int currentStep) = 0;
};

struct ITournamentEndGameListener {
    virtual ~ITournamentEndGameListener() = default;
    virtual void OnLeavenButtonPressed() = 0;
};

struct ITournamentEndGameView : IListenedView<ITournamentEndGameListener> {
    // An empty record shows no card.
    virtual void SetWinner(bool isPlayerWinner, const TournamentWinnerPlayer& winnerPlayer) = 0;
};

}    // namespace Tessaro
