#include "shell/ui/IdleUiHandler.h"

#include "engine/input/input.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void IdleUiHandler::Describe(engine::Fields& fields) {
    fields.Value("idleTimeThreshold", idleTimeThreshold, engine::Need::Optional);
    fields.Listeners("onIdle", onIdle);
    fields.Operation("StartCountdown", this, &IdleUiHandler::StartCountdown);
    fields.Operation("StopCountdown", this, &IdleUiHandler::StopCountdown);
}

void IdleUiHandler::StartCountdown() {
    _isCounting = true;
    _idle = 0;
}

void IdleUiHandler::OnEnabled() {
    Logger::Info("[IdleUiHandler] OnEnable");
    StartCountdown();
}

void IdleUiHandler::OnDisabled() {
    Logger::Info("[IdleUiHandler] OnDisable");
    StopCountdown();
}

void IdleUiHandler::OnUpdate(float seconds) {
    if (engine::input.WentDown()) {
        Logger::Info("[IdleUiHandler] OnTouchEvent");
        return RestartCountdown();
    }
    if (!_isCounting || (_idle += seconds) < idleTimeThreshold) return;
    StopCountdown();
    Logger::Info("[IdleUiHandler] onIdle");
    onIdle.Raise();
}

void IdleUiHandler::OnFocus(bool focus) {
    if (focus) {
        Logger::Info("[IdleUiHandler] has focus");
        RestartCountdown();
    } else {
        Logger::Info("[IdleUiHandler] lost focus");
        StopCountdown();
    }
}

}    // namespace Tessaro
