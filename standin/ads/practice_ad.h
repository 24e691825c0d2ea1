#pragma once
#include <functional>

#include "engine/motion/tween.h"
#include "standin/ads/practice_screen.h"

namespace standin {

// The full-screen ad that a person sees: it counts down, and can be closed at any time.
class PracticeAd {
public:
    static constexpr int Seconds = 5;
    struct Listener {
        std::function<void()> onClick;
        std::function<void(bool wasWatchedToTheEnd)> onClose;    // may destroy the ad
    };

    PracticeAd(bool hasReward, const Listener& listener);
    bool IsOpen() const { return _screen.IsOpen(); }

private:
    void ShowTimeLeft() const;

    const bool _hasReward;
    int _secondsLeft = Seconds;
    PracticeScreen _screen{"PracticeAd"};
    engine::DelayedCall _tick;
};

}    // namespace standin
