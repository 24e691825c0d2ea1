#pragma once
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/models/TournamentLobbyModel.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {

// A guest on his way through the stand-in's tournament: three lives, five wins.
class TournamentTest : public WholeClientTest {
protected:
    using ContextType = Tessaro::ContextType;
    using Currency = standin::Currency;
    using Outcome = standin::Outcome;

    void StartWith(const std::function<void(standin::Account&)>& change) {
        StartAtLogin();
        World().ChangeAccount(Guest, change);
        Get<Tessaro::IPrefs>()->SetData(Tessaro::Constants::PrefKeyIsUserRated, true);    // or he is asked to rate
        GoHome();
    }
    void StartInRun(standin::TournamentRun run) {
        StartWith([&](standin::Account& guest) { guest.run = run; });
        OpenLobby();
    }
    void OpenLobby() {
        Press("TournamentCard/Join");
        WaitFor("TournamentLobbyView");
        WaitUntilAt(ContextType::Menu);
        Wait(0.5);    // he looks
    }
    void OpenOffers() {    // those of hearts, for whose turn the lobby must be uncovered
        OpenLobby();
        WaitFor("TournamentOfferView");
        Wait(0.5);    // he looks
    }
    void FindOpponents() {
        Press("Stage/Play");
        WaitUntil([] { return !Find("Stage/Cancel"); });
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
    std::shared_ptr<Tessaro::TournamentUserModel> CurrentRun() const {
        return Get<Tessaro::UserModel>()->ActiveTournamentState();
    }
    static std::string MarkedStep(std::string_view view) {
        return TextOf("Number", TheOnly("Marker", Find(view)).Parent());
    }
};

}    // namespace tests
