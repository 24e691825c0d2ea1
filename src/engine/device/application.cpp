/*
 * Keeps the program's focus, pause and quit states and passes their changes on to the scenes.
 */
#include "engine/device/application.h"

#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/scene/scenes.h"
#include "engine/storage/preferences.h"

namespace engine {

void Application::SetFocus(bool focus) {
    if (std::exchange(_focus, focus) == focus) return;
    scenes.SendFocus(focus);
}

void Application::SetPaused(bool paused) {
    if (std::exchange(_paused, paused) == paused) return;
    // Times are set before the scenes hear of it, so their hooks can read SecondsAway.
    if (paused) _pausedAt = clock.RealTime();
    else _secondsAway = clock.RealTime() - _pausedAt;
    scenes.SendPause(paused);
}

void Application::Fail(std::string reason) {
    // Later failures don't replace the first.
    if (_failure.empty()) _failure = std::move(reason);
    Quit();
}

void Application::ThrowFailure() const {
    if (!_failure.empty()) throw std::runtime_error(_failure);
}

void Application::End() {
    if (std::exchange(_ended, true)) return;
    // Saving comes last, to include preferences changed while quitting.
    scenes.SendQuit();
    preferences.Save();
}

// Sends nothing to the scenes; handlers of DeepLinkActivated stay.
void Application::Reset() {
    launchAddress.clear();
    _failure.clear();
    _focus = true;
    _paused = _quits = _ended = false;
    _pausedAt = _secondsAway = 0;
}

}    // namespace engine
