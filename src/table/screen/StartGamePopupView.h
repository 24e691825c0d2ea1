#pragma once
#include "engine/ui/image.h"
#include "table/screen/BetweenGamesPopupView.h"
#include "table/screen/IStartGamePopup.h"

namespace Tessaro {

// Says how many players are missing, or counts down to the game.
class StartGamePopupView : public BetweenGamesPopupView, public IStartGamePopupView {
public:
    void SetStartGamePopupListener(engine::Ref<IStartGamePopupListener> listener) override { _listener = listener; }
    void Show(std::int64_t bet, std::int64_t safe, bool isPair, int remainingPlayers, bool isTableFull, float totalTime,
              float timePassed) override;
    void Show() override;

    void Describe(engine::Fields& fields) override;

protected:
    std::string CountdownText(int secondsLeft) const override;
    void LeaveTable() override;

private:
    engine::Ref<IStartGamePopupListener> _listener;
    engine::Ref<engine::Text> titleText, betText, safeText, typeText;
    engine::Ref<engine::Image> pair, single;
};

}    // namespace Tessaro
