#pragma once
#include <functional>
#include <utility>

#include "engine/motion/tween.h"

namespace Tessaro {

// Popups in which others ask the player for something follow each other at once, but after each fifth one comes a
// pause. Else whom many ask could reach nothing else, not even the switch that ends it.
class PopupPause {
public:
    void ShowNext(std::function<void()> show) {
        constexpr int mostInARow = 5;
        constexpr double seconds = 5;
        if (++_ended % mostInARow != 0) return show();
        _pause = {seconds, std::move(show)};
    }
    bool IsActive() const { return _pause.IsActive(); }
    void Cancel() { _pause.Cancel(); }

private:
    int _ended = 0;
    engine::DelayedCall _pause;
};

}    // namespace Tessaro
