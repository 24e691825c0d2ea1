#pragma once
#include <sstream>

#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/models/TournamentLobbyModel.h"
#include "tests/support/client/whole_client_fixture.h"
#include "tests/support/fakes/analytics.h"

namespace tests {

// A guest on his way through the stand-in's tournament: three lives, five wins.
class TournamentTest : public WholeClientTest {
protected:
    using ContextType = Tessaro::ContextType;
    using Currency = standin::Currency;
    using Outcome = standin::Outcome;

    TournamentTest() { Replace<Tessaro::ITrackService>(tracks); }

    void StartWith(const std::function<void(standin::Account&)>& change) {
        StartAtLogin();
        World().ChangeAccount(Guest, change);
        Get<Tessaro::IPrefs>()->SetData(Tessaro::Constants::PrefKeyIsUserRated, true);    // or he is asked after a game
        SignIn();
        ClosePopups();
    }
    void StartInRun(standin::TournamentRun run) {
        StartWith([&](standin::Account& guest) { guest.run = run; });
        OpenLobby();
    }
    void OpenLobby() {
        Press("TournamentCard/Join");
        WaitFor("TournamentLobbyView");
        WaitUntilAt(ContextType::Menu);
    }
    void SitDown() {
        Press("Stage/Play");
        WaitUntilAt(ContextType::Game);
    }
    void BackInLobby() {
        WaitUntilAt(ContextType::Menu);
        WaitFor("TournamentLobbyView");
    }
    void Play(Outcome outcome) {    // from the lobby, and back to it
        Server().DecideGame(Guest, outcome);
        SitDown();
        WaitFor("TournamentEndGameView");
        Wait(1);
        Press("Panel/Leave");
        BackInLobby();
    }
    void LoseLineAndReconnect(ContextType expected, double secondsDown = 0) {
        Server().Do(standin::Fault::RefuseLines);
        Server().Do(standin::Fault::Close);
        Get<Tessaro::IRemoteLayer>()->Disconnect(false);
        Wait(secondsDown);
        Server().Do(standin::Fault::None);
        Answer("disconnected");
        WaitUntilAt(expected);
    }

    // On a slow line, where the button is still there for the second press. Gives the number of such requests so far.
    int PressTwice(std::string_view path, int command) {
        Get<Tessaro::IRemoteLayer>()->Pause();
        Click(path);
        Click(path);
        Get<Tessaro::IRemoteLayer>()->Resume();
        return Sent(command);
    }
    int Sent(int command) const {
        std::istringstream log(Log());
        int count = 0;
        for (std::string line; std::getline(log, line);)
            count +=
                line.find(">>> ") != line.npos && line.find(engine::Format("\"command\":{0}", command)) != line.npos;
        return count;
    }

    // The tournament's counts since the last call, each as "kingdom phylum class family".
    std::vector<std::string> Counts() {
        std::vector<std::string> counts;
        for (const auto& event : std::exchange(tracks->events, {}))
            if (event.Counter == "tournament" || event.Phylum == "tournament")
                counts.push_back(*event.Kingdom + " " + *event.Phylum + " " + *event.Class + " " + *event.Family);
        return counts;
    }
    std::shared_ptr<Tessaro::TournamentUserModel> CurrentRun() const {
        return Get<Tessaro::UserModel>()->ActiveTournamentState();
    }
    static std::string MarkedStep(std::string_view view) {
        return TextOf("Number", TheOnly("Marker", Find(view)).Parent());
    }

    const std::shared_ptr<fakes::Tracks> tracks = std::make_shared<fakes::Tracks>();
};

}    // namespace tests
