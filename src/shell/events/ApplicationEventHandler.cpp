#include "shell/events/ApplicationEventHandler.h"

#include "engine/base/clock.h"
#include "engine/device/application.h"
#include "engine/input/input.h"
#include "engine/scene/fields.h"

namespace Tessaro {

float ApplicationEventHandler::RealTimeSinceStartup() const { return static_cast<float>(engine::clock.RealTime()); }

engine::Subscription ApplicationEventHandler::OnDeepLinkActivated(std::function<void(const std::string& url)> handler) {
    return engine::application.DeepLinkActivated.Subscribe(std::move(handler));
}

void ApplicationEventHandler::Quit() { engine::application.Quit(); }

void ApplicationEventHandler::OnPause(bool paused) {
    ApplicationPause.RaiseGuarded(paused);
    if (!paused) ApplicationBack.RaiseGuarded(static_cast<float>(engine::application.SecondsAway()));
}

void ApplicationEventHandler::OnUpdate(float seconds) {
    if (engine::input.WasPressed(engine::Key::Escape)) AndroidBack.RaiseGuarded();
    UpdateLoop.RaiseGuarded(seconds);
}

void JSMessageReceiver::Describe(engine::Fields& fields) {
    fields.Operation("ReceiveMessage", this, &JSMessageReceiver::ReceiveMessage);
}

}    // namespace Tessaro
