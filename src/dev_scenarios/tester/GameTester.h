#pragma once
#include <memory>
#include <string>

#include "engine/motion/tween.h"
#include "engine/ui/input_field.h"
#include "shell/contexts/IContext.h"
#include "shell/events/ITimingManager.h"

namespace Tessaro::Engine::Common::Tester {

struct IGameTester {
    virtual ~IGameTester() = default;
    virtual void Initialize(std::shared_ptr<IServiceLocator> serviceLocator) = 0;
};

// A developer's window over the running client. Three quick taps open and close it.
class GameTester : public engine::Component, public IGameTester {
public:
    static void Create(std::shared_ptr<IServiceLocator> masterLocator);    // in the scene of a client that has started

    void Initialize(std::shared_ptr<IServiceLocator> serviceLocator) override;
    void Close();
    // A line has a delay in milliseconds, a blank, and a message of the game server.
    engine::Routine ProcessMessages(std::string messages);
    void ProcessMessage(const std::string& message);

    void OnUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    void Open();
    void ShowState();
    void ChangeEnvironment();
    void SwitchAdService();
    void Disconnect();
    void ClearPrefs();
    void SendFeedback();
    void SetUserId();
    void SendScenario();
    void SendSingleResponse();

    engine::Ref<engine::Node> hint, window, environmentButton;
    engine::Ref<engine::Node> shield;    // keeps the pointer from the client's screens
    engine::Ref<engine::Text> environmentText, versionText, environmentLabel, adServiceLabel;
    engine::Ref<engine::InputField> feedbackMessage, fakeUserId, fakeResponseString, fakeSingleResponseString;

    std::shared_ptr<IServiceLocator> _serviceLocator;
    engine::DelayedCall _hintEnd, _shieldEnd;
};

}    // namespace Tessaro::Engine::Common::Tester
