#pragma once
#include <memory>
#include <string>

#include "lobby/home/MenuItem.h"
#include "shell/screens/HeldMessage.h"

namespace Tessaro {

class HomeScreen;
struct IRequestService;
struct ITournamentTimeManager;
struct TournamentInfoModel;
class TournamentLobbyModel;
class TournamentMatchMakeModel;

// The tournament's card, and the news that one has begun or is over.
class HomeTournament {
public:
    explicit HomeTournament(HomeScreen& screen);

    const std::shared_ptr<TournamentMenuItem> Item = std::make_shared<TournamentMenuItem>();

    void Start();    // once the view is loaded
    void Enter();
    void TellOfExpiredRun();

private:
    void OnOpened();
    void OnTick(const std::string& timeLeft);
    void OnClosed();
    void TellThatItIsOver();
    void EndOldRun() const;
    void OnLobbyEntered() const;
    bool HasWon() const;    // a tournament whose prize isn't claimed yet
    void ShowCard() const;

    HomeScreen& _screen;
    const std::shared_ptr<TournamentInfoModel> _info;
    const std::shared_ptr<TournamentLobbyModel> _lobby;
    const std::shared_ptr<TournamentMatchMakeModel> _search;
    const std::shared_ptr<ITournamentTimeManager> _time;
    const std::shared_ptr<IRequestService> _requestService;
    HeldMessage _openedNotice;
    bool _isOn = false;
    std::string _timeLeft;
    engine::Subscription _onNoTable;    // while he is about to be seated, though the time is up
};

}    // namespace Tessaro
