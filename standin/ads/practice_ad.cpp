/*
 * Runs the countdown of a full-screen practice ad and tells the listener on closing whether it had
 * reached zero. The screen shows the time left, worded by whether there is a reward.
 */
#include "standin/ads/practice_ad.h"

#include "shell/utils/Util.h"

namespace standin {

using Tessaro::Util::Localized;

PracticeAd::PracticeAd(bool hasReward, const Listener& listener) : _hasReward(hasReward) {
    _screen.TakeBackKey();
    _screen.SetText("Content/Note", Localized(hasReward ? "practice_ad_note_reward" : "practice_ad_note"));
    _screen.OnPress("Content/Picture", listener.onClick);
    _screen.OnPress("SafeArea/Close", [this, onClose = listener.onClose] { onClose(_secondsLeft == 0); });
    ShowTimeLeft();
    const auto countDown = [this] {
        // Ticks take the count from 5 to 0 and then stop. Going on to -1 would make a fully
        // watched ad count as unfinished, since closing tests for exactly 0.
        if (--_secondsLeft == 0) _tick.Cancel();
        ShowTimeLeft();
    };
    _tick = engine::DelayedCall(1, countDown, /*repeats=*/true);
}

void PracticeAd::ShowTimeLeft() const {
    const char* term = "practice_ad_seconds";
    if (_hasReward) term = _secondsLeft > 0 ? "practice_ad_reward_in" : "practice_ad_reward_ready";
    _screen.SetText("SafeArea/Plate/Time", Localized(term, _secondsLeft));
}

}    // namespace standin
