#pragma once
#include "shell/ui/RemoteUiImage.h"
#include "table/screen/BetweenGamesPopupView.h"
#include "table/screen/IEndGamePopup.h"
#include "table/screen/KovelaAnimController.h"

namespace Tessaro {

// The winners, to whom their chips fly, and the time until the next game.
class EndGamePopupView : public BetweenGamesPopupView, public IEndGamePopupView {
public:
    EndGamePopupView() { _totalTime = 5; }    // ShowWinner adds the rest
    void SetEndGamePopupListener(engine::Ref<IEndGamePopupListener> listener) override { _listener = listener; }
    void ShowWinner(const TablePlayer& player, std::int64_t winChips, int startTime) override;
    void ShowWinner(const TablePlayer& first, const TablePlayer& second, std::int64_t winChips, int startTime) override;
    void StartKovelaAnimation(std::function<void()> animationEndCallback, std::function<void()> potExplodedCallback,
                              std::function<void()> chipParticleCallback) override;
    void DisposeAfterCountdown() override;
    void Show() override;
    void Hide() override;
    void OnClickNewGame();

    void Describe(engine::Fields& fields) override;

protected:
    std::string CountdownText(int secondsLeft) const override;
    void OnCountdownOver() override;
    void LeaveTable() override;

private:
    static constexpr char TimerColor[] = "#24BF00";

    struct Winner {
        engine::Ref<engine::Text> username, chip, level;
        engine::Ref<RemoteUiImage> ppImage;
        engine::Ref<engine::Node> target;    // where the amount flies

        void Describe(engine::Fields& fields, const char* const (&names)[5]);
    };
    void Begin(bool isPair, std::int64_t winChips, int startTime);
    void Pay(const Winner& winner, const TablePlayer& player, const engine::Ref<engine::Text>& amount,
             std::int64_t winChips);
    engine::Routine AnimateChips(engine::Ref<engine::Text> amount, engine::Ref<engine::Node> target,
                                 engine::Ref<engine::Text> chip, std::int64_t newChips);

    engine::Ref<IEndGamePopupListener> _listener;
    Winner _single, _pairFirst, _pairSecond;
    // The won amount, three times at one place: one flies to each winner, the last one stays.
    engine::Ref<engine::Text> winText, winTextSecond, winTextThird;
    engine::Ref<engine::Node> singlePlayerArea, pairPlayerArea, popUpWrapper;
    engine::Ref<Core::KovelaAnimation::KovelaAnimController> kovelaAnimController;
    bool _disposeRequired = false;
};

}    // namespace Tessaro
