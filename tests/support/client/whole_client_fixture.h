#pragma once
#include <memory>
#include <mutex>

#include "dev_scenarios/QuickGame.h"
#include "shell/logging/Logger.h"
#include "tests/support/scene_fixture.h"

namespace tests {

// The whole client on a screen of 1280 x 720, against the stand-in server on the same clock. Time moves only when both
// have nothing more to say, so every run is the same.
//
//     Start();
//     WaitUntilAt(ContextType::Game);
//     Press("ChatButton");
//     TypeInto("Field", "Selam");
//
// From the start on, an error on the console or in the log, or a failed precondition, fails the test at its end.
class WholeClientTest : public SceneTest {
public:
    // Before the start: the client gets this one, and its own stays unused.
    template <class T> void Replace(const std::shared_ptr<std::type_identity_t<T>>& service) {
        _replacements.push_back([service](Tessaro::MasterServiceLocator& locator) {
            locator.Add<T>(Tessaro::ContextInitializerType::Master, service);
        });
    }
    void Start(dev_scenarios::QuickGameOptions options = {});
    void StartWithoutServer();    // it stays in the Login context
    void Restart();               // on the same profile, with the same server
    static void EndClient();

    void Step(double seconds) override;
    bool IsAt(Tessaro::ContextType context) const;    // with neither curtain nor loading overlay in front
    void WaitUntilAt(Tessaro::ContextType context, Caller caller = Caller::current());

    // A service or a model, as the current context sees it.
    template <class T> std::shared_ptr<T> Get() const { return Locator()->Require<T>(); }
    standin::GameServer& Server() const { return *client->OwnServer(); }

    std::string Log() const;                  // the lines after the frame of the start
    std::vector<std::string> TakeErrors();    // those that are taken don't fail the test
    void IgnoreErrors() { _ignoresErrors = true; }

protected:
    WholeClientTest();
    ~WholeClientTest() override;

    std::unique_ptr<dev_scenarios::QuickGame> client;    // none without a server
    Tessaro::MasterServiceLocator* master = nullptr;

private:
    std::shared_ptr<Tessaro::IServiceLocator> Locator() const;
    void RegisterReplacements(Tessaro::MasterServiceLocator& locator);
    void Watch(const std::function<void()>& start);
    void NoteError(const std::string& text);

    std::vector<std::function<void(Tessaro::MasterServiceLocator&)>> _replacements;
    bool _ignoresErrors = false;
    mutable std::mutex _mutex;    // lines come from any thread
    std::string _log;
    std::vector<std::string> _errors;
    engine::Subscription _onConsoleLine, _onLogLine;
};

}    // namespace tests
