#pragma once
#include "engine/scene/component.h"
#include "shell/events/IApplicationEventHandler.h"

namespace Tessaro {

class ApplicationEventHandler : public engine::Component, public IApplicationEventHandler {
public:
    float RealTimeSinceStartup() const override;
    engine::Subscription OnDeepLinkActivated(std::function<void(const std::string& url)> handler) override;
    void Quit() override;

private:
    void OnFocus(bool focus) override { ApplicationFocus.RaiseGuarded(focus); }
    void OnPause(bool paused) override;
    void OnQuit() override { ApplicationQuit.RaiseGuarded(); }
    void OnUpdate(float seconds) override;
};

// A web page that embeds the client sends its messages to the node of this name.
class JSMessageReceiver : public engine::Component, public IJSMessageReceiver {
public:
    void ReceiveMessage(const std::string& message) { MessageReceive.Raise(message); }
    void Describe(engine::Fields& fields) override;
};

}    // namespace Tessaro
