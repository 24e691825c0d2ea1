#pragma once
#include <memory>
#include <mutex>
#include <optional>

#include "dev_scenarios/ErrorWatch.h"
#include "dev_scenarios/QuickGame.h"
#include "shell/contexts/IContext.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"
#include "tests/support/scene_fixture.h"

namespace standin {

void PrintTo(const LedgerEntry& entry, std::ostream* out);

}    // namespace standin

namespace tests {

// The whole client on a screen of 1280 x 720, in the stand-in world on the same clock. Time moves only when nothing is
// under way between them, so every run is the same.
//
//     StartAtLogin();
//     World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips = 500; });
//     SignIn();
//     Press("Settings");
//
// From the start on, an error on the console or in the log, a failed precondition, or a press that opens a screen which
// its context lacks, fails the test at its end.
class WholeClientTest : public SceneTest {
public:
    // Call it before the start: the client uses this service instead of its own.
    template <class T> void Replace(const std::shared_ptr<std::type_identity_t<T>>& service) {
        _replacements.push_back([service](Tessaro::MasterServiceLocator& locator) {
            locator.Add<T>(Tessaro::ContextInitializerType::Master, service);
        });
    }
    static constexpr std::int64_t Guest = standin::World::FirstGuest;    // who signs in

    void StartAtLogin(standin::WorldOptions world = standin::WorldOptions::Calm());    // a newcomer, at the terms
    void SignIn();         // by pointer, as a guest, until the Menu context is uncovered
    void ClosePopups();    // by pointer, until the home screen is at rest
    void GoHome();         // SignIn and ClosePopups
    void SignOut();        // and is at the login screen
    void StartAtHome(standin::WorldOptions world = standin::WorldOptions::Calm());    // StartAtLogin and GoHome
    void PlayNow();    // by pointer from the menu, past its popups, until the table is uncovered
    void Start(dev_scenarios::QuickGameOptions options = {});    // signs in, and is on the way to a table
    void Restart();    // on the same profile, in the same world. Only after Start does it sign in again by itself
    void Kill();       // and starts it on the profile as it was at that moment
    static void EndClient() { dev_scenarios::QuickGame::End(); }

    void Step(double seconds) override;
    bool IsAt(Tessaro::ContextType context) const;    // with neither curtain nor loading overlay in front
    void WaitUntilAt(Tessaro::ContextType context);
    template <class T> void OpenScreen() { _context->Open<T>(); }    // as another screen would: by its interface
    template <class T> void CloseScreen() { _context->Close<T>(); }
    // Reads the message on the screen, once there is one, and presses its right button, or the only one. The text's
    // name serves too: Answer("generic_error").
    template <class... Arguments> void Answer(std::string_view text, const Arguments&... arguments) {
        AnswerWords(Tessaro::Util::Localized(text, arguments...));
    }

    // A service or a model, as the current context sees it.
    template <class T> std::shared_ptr<T> Get() const { return Locator()->Require<T>(); }
    standin::World& World() const { return client->World(); }
    standin::GameServer& Server() const { return *client->OwnServer(); }

    // What the client has logged since the frame of the start.
    std::string Log() const;
    int CountInLog(std::string_view text) const;
    std::vector<std::string> Sent(int command) const;    // to the game server: the messages of that command
    // What it has counted since the last look, by the counter and its taxonomy down to the family:
    // "click/lobby/profile", or with a value "purchase/lobby//shop=400". Only those with the text in them are given;
    // the others wait.
    std::vector<std::string> Counted(std::string_view text = "");

    std::vector<std::string> TakeErrors();    // those that are taken don't fail the test
    void IgnoreErrors() { _ignoresErrors = true; }

protected:
    WholeClientTest();
    ~WholeClientTest() override;
    std::shared_ptr<void> Silence() override;

    std::unique_ptr<dev_scenarios::QuickGame> client;
    Tessaro::MasterServiceLocator* master = nullptr;

private:
    std::shared_ptr<Tessaro::IServiceLocator> Locator() const;
    void RegisterReplacements(Tessaro::MasterServiceLocator& locator);
    void Watch(const std::function<void()>& start);
    void Let(void (dev_scenarios::QuickGame::*player)());
    void NoteError(const std::string& text);
    void NoteLine(const std::string& line);
    void AnswerWords(const std::string& words);

    std::vector<std::function<void(Tessaro::MasterServiceLocator&)>> _replacements;
    bool _signsIn = false, _ignoresErrors = false;
    int _kills = 0;
    mutable std::mutex _mutex;    // lines come from any thread
    std::string _log;
    std::vector<std::string> _errors, _counts;
    std::optional<dev_scenarios::ErrorWatch> _errorWatch;
    engine::Subscription _onLogLine, _onContext;
    Tessaro::ContextLink _context;
};

}    // namespace tests
