#pragma once
#include <fstream>
#include <optional>

#include "dev_scenarios/DirectLogin.h"
#include "dev_scenarios/Doorway.h"
#include "dev_scenarios/Observer.h"
#include "dev_scenarios/ScriptedPlayer.h"
#include "standin/game_server/game_server.h"
#include "standin/social/facebook_sdk.h"
#include "standin/store/google_play.h"

namespace dev_scenarios {

struct QuickGameOptions {
    std::optional<GameServerAccess> server;                     // none: one of its own, on this machine
    standin::GameServerOptions own{.areAbsentMinded = true};    // and what that is like
    Wish wish = Wish::Play;
    std::string language;     // none: as always
    std::string stateFile;    // gets a line with the table after each message but pings
    std::function<void(Tessaro::MasterServiceLocator&)> registerFirst;    // services in place of the client's own
};

// The client at a table, while no login and no lobby lead there.
class QuickGame {
public:
    explicit QuickGame(const QuickGameOptions& options);    // starts the client
    void Start();    // another client with the same server, once the scene of the last one is cleared

    standin::GameServer* OwnServer() { return _ownServer ? &*_ownServer : nullptr; }
    standin::GooglePlay& Store() { return _store; }    // asks on the practice sheet, unless it has a script
    Observer& Client() const { return *_client; }
    template <class T> std::shared_ptr<T> Get() const { return _client->Get<T>(); }

    // Lets time pass: the clock's own when that is in hand, else as long as it takes.
    void Step(double seconds);

    // A player who needs no person plays so many games. One line for each comes back. Throws when there is no
    // server, no table or no end.
    std::vector<std::string> Play(int games, const std::function<void()>& afterFrame = {});

private:
    void WriteState();

    const QuickGameOptions _options;
    std::optional<standin::GameServer> _ownServer;
    standin::FacebookSdk _facebookSdk;
    standin::GooglePlay _store{standin::GooglePlay::FileOfProfile()};
    std::shared_ptr<DirectLogin> _login;
    engine::Ref<Observer> _client;
    std::ofstream _states;
    engine::Subscription _onMessage;
};

}    // namespace dev_scenarios
