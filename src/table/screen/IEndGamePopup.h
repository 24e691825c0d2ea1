#pragma once
#include <cstdint>
#include <functional>
#include <optional>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"
#include "table/model/TablePlayer.h"

namespace Tessaro {

// What the next game waits for.
struct NextGame {
    bool HasPlayerChips;    // else it takes place without him
    int MissingPlayers;
    int SecondsLeft;    // once nobody is missing
};

struct IEndGamePopupListener {
    virtual ~IEndGamePopupListener() = default;
    virtual std::optional<NextGame> GetNextGame() const = 0;    // null once the player has left the table
    virtual void OnClickNewGame() = 0;
    virtual void OnClickLeaveTable() = 0;
};

struct IEndGamePopupView : virtual IView {
    virtual void SetEndGamePopupListener(engine::Ref<IEndGamePopupListener> listener) = 0;

    // `winChips` is what each winner gets, `startTime` the extra seconds until the next game.
    virtual void ShowWinner(const TablePlayer& player, std::int64_t winChips, int startTime) = 0;
    virtual void ShowWinner(const TablePlayer& first, const TablePlayer& second, std::int64_t winChips,
                            int startTime) = 0;
    virtual void StartKovelaAnimation(std::function<void()> animationEndCallback,
                                      std::function<void()> potExplodedCallback,
                                      std::function<void()> chipParticleCallback) = 0;
    virtual void DisposeAfterCountdown() = 0;    // for when the next game has to wait for players
};

}    // namespace Tessaro
