#pragma once
#include <string>

#include "engine/base/event.h"

namespace engine {

// What happens to the program as a whole. The window's loop and tests report it; components hear of it by their hooks.
// Main thread only.
class Application {
public:
    Event<const std::string&> DeepLinkActivated;    // an address opened while the program ran

    std::string launchAddress;    // the one it was started with; may be empty

    bool IsPaused() const { return _paused; }
    void SetFocus(bool focus);      // these two ignore an unchanged state
    void SetPaused(bool paused);    // true: into the background, which on a desktop means minimised or hidden
    double SecondsAway() const { return _secondsAway; }    // in the background, the last time
    void OpenDeepLink(const std::string& address) { DeepLinkActivated.RaiseGuarded(address); }

    void Quit() { _quits = true; }    // the loop ends after this frame, and then calls End
    void Fail(std::string reason);    // quits because the program can't go on
    bool IsQuitting() const { return _quits; }
    void ThrowFailure() const;    // std::runtime_error with the first reason, if it failed
    void End();                   // tells all components, then saves the preferences
    void Reset();                 // for tests: as at the start

private:
    bool _focus = true, _paused = false, _quits = false, _ended = false;
    double _pausedAt = 0, _secondsAway = 0;
    std::string _failure;
};

inline Application application;

}    // namespace engine
