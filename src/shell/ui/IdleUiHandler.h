#pragma once
#include "engine/scene/listeners.h"

namespace Tessaro {

// Tells once when nobody has touched the screen for a while.
class IdleUiHandler : public engine::Component {
public:
    engine::Listeners<> onIdle;

    void StartCountdown();
    void RestartCountdown() { StartCountdown(); }
    void StopCountdown() { _isCounting = false; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate(float seconds) override;
    void OnFocus(bool focus) override;
    void Describe(engine::Fields& fields) override;

private:
    float idleTimeThreshold = 5;    // seconds
    bool _isCounting = false;
    float _idle = 0;
};

}    // namespace Tessaro
